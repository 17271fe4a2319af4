// Measures how large save data is in different formats, and how long writing it takes.
#include <brotli/encode.h>
#include <zlib.h>

#include <algorithm>
#include <fstream>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/content/GZip.h"
#include "engine/device/Cipher.h"
#include "engine/device/Files.h"
#include "game/core/SavedRecords.h"
#include "game/core/services/CloudServicesData.h"
#include "game/devtools/experiments/Experiment.h"
#include "game/foundation/Texts.h"

namespace game::Testing {
namespace {

// Writes data to disk in different shapes and times the steps. PlayerDataTest first collects a
// cloud save and its JSON text in DebugData; the save methods then turn these fields into files,
// and the load methods read two of the files back into the JSON text. The two compressors share
// one signature, so they can be passed to Pack like the engine's own function. The other classes
// time repeated file writes and list saves, and shorten a text file. A missing file read through
// ReadOrTell logs a warning and counts as an empty text.
std::string ReadOrTell(const std::filesystem::path& path) {
  const auto text = engine::ReadFile(path);
  if (!text) engine::LogWarning("There is no " + path.string() + " yet");
  return text.value_or("");
}

struct BrotliCompressor {
  static std::string Compress(std::string_view data) {
    // Brotli's upper bound for this input, so the buffer has enough room. The variable then goes
    // in as the size of the buffer and comes back as the length written.
    std::size_t size = BrotliEncoderMaxCompressedSize(data.size());
    std::string packed(size, '\0');
    const bool isDone =
        BrotliEncoderCompress(BROTLI_DEFAULT_QUALITY, BROTLI_DEFAULT_WINDOW, BROTLI_DEFAULT_MODE,
                              data.size(), reinterpret_cast<const std::uint8_t*>(data.data()),
                              &size, reinterpret_cast<std::uint8_t*>(packed.data()));
    if (!isDone) throw std::runtime_error("Brotli couldn't compress the data");
    // Cuts the buffer from the upper bound to the real length, or the file would end in zero bytes
    // and look larger than it is.
    packed.resize(size);
    return packed;
  }
};

// Packs into raw deflate data, without header and checksum.
struct DeflateCompressor {
  static std::string Compress(std::string_view data) {
    z_stream stream{};
    // The negative window size asks zlib for raw deflate data. The bound below depends on these
    // settings, so the stream is set up first.
    deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, -MAX_WBITS, 8, Z_DEFAULT_STRATEGY);
    std::string packed(deflateBound(&stream, data.size()), '\0');
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(data.data()));
    stream.avail_in = static_cast<uInt>(data.size());
    stream.next_out = reinterpret_cast<Bytef*>(packed.data());
    stream.avail_out = static_cast<uInt>(packed.size());
    // The whole input is there and the output has room for the worst case, so a single call with
    // Z_FINISH can complete the stream and return Z_STREAM_END.
    const int state = deflate(&stream, Z_FINISH);
    packed.resize(stream.total_out);
    // Frees zlib's memory before the check below, so that a throw doesn't leak it.
    deflateEnd(&stream);
    if (state != Z_STREAM_END) throw std::runtime_error("Deflate couldn't compress the data");
    return packed;
  }
};

// Writes the data of a cloud save as JSON, as binary, and compressed in several ways.
class PlayerDataTest : public Experiment {
 public:
  // Must run before the save methods, which write what data and jsonFile hold; until then the JSON
  // text is empty.
  void DebugData() {
    SimpleStopwatch stopwatch;
    data = CloudServicesData::PopulateAtOnce();
    jsonFile = engine::ToJson(data);
    Print(std::to_string(jsonFile.size()));
  }
  void SaveJsonFile() { Write(".dat", jsonFile); }
  void SaveBinaryFile() {
    // Starts from data and not from jsonFile, so loading a compressed file doesn't change what is
    // written here.
    const auto dump = engine::Json::to_cbor(engine::Json::parse(engine::ToJson(data)));
    Write(".binary", {dump.begin(), dump.end()});
  }
  void SaveJsonCompressedGZipFile() { Write(".compdat", Pack(engine::GZip)); }
  void SaveJsonCompressedGZipFileString() {
    // Base64 turns 3 bytes into 4 characters, so 300 packed bytes become a text of 400.
    Write(".compdatstr", engine::ToBase64(Pack(engine::GZip)));
  }
  void SaveJsonCompressedBrotliFile() { Write(".brotlidat", Pack(BrotliCompressor::Compress)); }
  void SaveJsonCompressedDeflateFile() { Write(".deflatedat", Pack(DeflateCompressor::Compress)); }
  void LoadJsonCompressedFile() { jsonFile = engine::GUnzip(Read(".compdat")).value_or(""); }
  void LoadJsonCompressedFileString() {
    // Undoes the steps in reverse: Base64 first, then GZip. If the unpacking fails, jsonFile
    // becomes empty and doesn't keep its former text.
    jsonFile = engine::GUnzip(engine::FromBase64(Read(".compdatstr")).value_or("")).value_or("");
  }

  static void Describe(engine::Description<PlayerDataTest>& d) {
    d.Method("DebugData", &PlayerDataTest::DebugData)
        .Method("SaveJsonFile", &PlayerDataTest::SaveJsonFile)
        .Method("SaveBinaryFile", &PlayerDataTest::SaveBinaryFile)
        .Method("SaveJsonCompressedGZipFile", &PlayerDataTest::SaveJsonCompressedGZipFile)
        .Method("SaveJsonCompressedGZipFileString",
                &PlayerDataTest::SaveJsonCompressedGZipFileString)
        .Method("SaveJsonCompressedBrotliFile", &PlayerDataTest::SaveJsonCompressedBrotliFile)
        .Method("SaveJsonCompressedDeflateFile", &PlayerDataTest::SaveJsonCompressedDeflateFile)
        .Method("LoadJsonCompressedFile", &PlayerDataTest::LoadJsonCompressedFile)
        .Method("LoadJsonCompressedFileString", &PlayerDataTest::LoadJsonCompressedFileString);
  }

 protected:
  void Update() override {
    if (WasPressed(engine::Key::Q)) DebugData();
  }

 private:
  static constexpr const char* name = "CloudSaveData";

  static std::filesystem::path PathOf(const char* ending) {
    return SaveSystem::Folder() / (std::string(name) + ending);
  }
  std::string Pack(std::string (*pack)(std::string_view)) const {
    // Lives until the packing is done, so neither writing the file nor the Base64 step falls into
    // its time.
    SimpleStopwatch stopwatch;
    return pack(jsonFile);
  }
  static void Write(const char* ending, const std::string& text) {
    Print(PathOf(ending).string());
    engine::WriteFile(PathOf(ending), text);
  }
  static std::string Read(const char* ending) { return ReadOrTell(PathOf(ending)); }

  CloudServicesData data;
  std::string jsonFile;
};
ENGINE_CLASS(PlayerDataTest);

// Compares writing a text file in one piece and in two.
class SaveTesting : public Experiment {
 public:
  void SaveInOnePiece() {
    SimpleStopwatch stopwatch;
    // The stream is a temporary that closes at the end of the statement, so each round opens the
    // file anew and replaces its content. Joining the texts first costs a new string per round.
    for (int i = 0; i < iterations; ++i) std::ofstream(path) << data + valid;
  }
  void SaveInTwoPieces() {
    SimpleStopwatch stopwatch;
    // Puts both parts into the same open stream without joining them; for the data abc the file
    // holds abc#valid# either way.
    for (int i = 0; i < iterations; ++i) std::ofstream(path) << data << valid;
  }

  static void Describe(engine::Description<SaveTesting>& d) {
    d.Field("iterations", &SaveTesting::iterations)
        .Field("data", &SaveTesting::data)
        .Method("SaveInOnePiece", &SaveTesting::SaveInOnePiece)
        .Method("SaveInTwoPieces", &SaveTesting::SaveInTwoPieces);
  }

 protected:
  void Awake() override { path = SaveSystem::Folder() / "TEST_DATA"; }
  void Update() override {
    if (WasPressed(engine::Key::Q)) SaveInOnePiece();
    if (WasPressed(engine::Key::W)) SaveInTwoPieces();
  }

 private:
  static constexpr const char* valid = "#valid#";

  int iterations = 100;
  std::string data;
  std::filesystem::path path;
};
ENGINE_CLASS(SaveTesting);

class SaveTest : public Experiment {
 public:
  void SaveWithBackup() {
    SimpleStopwatch stopwatch;
    SaveList(fileName, fileData);
  }
  void LoadWithBackup() {
    SimpleStopwatch stopwatch;
    fileData = LoadList<std::string>(fileName);
  }
  void Save() {
    SimpleStopwatch stopwatch;
    SaveList(fileName, fileData);
  }

  static void Describe(engine::Description<SaveTest>& d) {
    d.Field("fileName", &SaveTest::fileName)
        .Field("fileData", &SaveTest::fileData)
        .Method("SaveWithBackup", &SaveTest::SaveWithBackup)
        .Method("LoadWithBackup", &SaveTest::LoadWithBackup)
        .Method("Save", &SaveTest::Save);
  }

 private:
  std::string fileName;
  std::vector<std::string> fileData;
};
ENGINE_CLASS(SaveTest);

// Removes given texts from a file, to see how much of its length they make up.
class TextTruncator : public Experiment {
 public:
  void CreateTruncatedFile() { StartRoutine(Truncate()); }
  void DebugSymbols() {
    Print("Original text symbols: " + std::to_string(CountLetters(originalTextFilePath)));
    Print("Truncated text symbols: " + std::to_string(CountLetters(truncatedTextFilePath)));
  }

  static void Describe(engine::Description<TextTruncator>& d) {
    d.Field("originalTextFilePath", &TextTruncator::originalTextFilePath)
        .Field("truncatedTextFilePath", &TextTruncator::truncatedTextFilePath)
        .Field("stringsToRemove", &TextTruncator::stringsToRemove)
        .Method("CreateTruncatedFile", &TextTruncator::CreateTruncatedFile)
        .Method("DebugSymbols", &TextTruncator::DebugSymbols);
  }

 private:
  engine::Routine Truncate() {
    std::string text = ReadOrTell(PathOf(originalTextFilePath));
    // Goes by index and reads the size anew each time, because the list may change while the
    // routine waits for the next frame.
    for (std::size_t i = 0; i < stringsToRemove.size(); ++i) {
      // Works on the result of the earlier removals, so the order matters: taking ab out of xaby
      // leaves xy, which a later entry xy then removes too.
      text = Replace(text, stringsToRemove[i], "");
      co_yield engine::NextFrame{};
    }
    // Must be written before DebugSymbols runs, which counts both files from disk.
    engine::WriteFile(PathOf(truncatedTextFilePath), text);
    DebugSymbols();
  }
  static std::filesystem::path PathOf(const std::string& file) {
    return SaveSystem::Folder() / file;
  }
  // Counts characters, not bytes: skips the continuation bytes of UTF-8.
  static std::ptrdiff_t CountLetters(const std::string& file) {
    const std::string text = ReadOrTell(PathOf(file));
    // The letter é is stored as the bytes C3 A9: the first is counted, and the second, whose top
    // bits are 10, is skipped, so it counts as one.
    return std::ranges::count_if(text, [](char byte) { return (byte & 0xc0) != 0x80; });
  }

  // Absolute paths, or paths relative to the folder of the save files.
  std::string originalTextFilePath;
  std::string truncatedTextFilePath;
  std::vector<std::string> stringsToRemove;
};
ENGINE_CLASS(TextTruncator);

}  // namespace
}  // namespace game::Testing
