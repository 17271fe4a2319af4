// The options of the address sanitizer for all tests.

extern "C" const char* __asan_default_options();

// intercept_tls_get_addr=0 prevents crashes at the end of a test. Without it, the search for leaks
// would read the thread-local memory of libraries, which disappears if a thread of the graphics
// driver ends meanwhile. The other options save memory and time, since many tests run at once.
const char* __asan_default_options() {
  return "intercept_tls_get_addr=0:quarantine_size_mb=32:malloc_context_size=8:allocator_release_"
         "to_os_interval_ms=-1";
}
