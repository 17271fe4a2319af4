// What the sanitizers begin with in every test.

extern "C" const char* __asan_default_options();

// While looking for leaks, the sanitizer reads the thread-local memory of libraries. A driver's
// thread that ends at that moment takes it away, and the search crashes. The rest saves memory that
// several tests at once would wait for.
const char* __asan_default_options() {
  return "intercept_tls_get_addr=0:quarantine_size_mb=32:malloc_context_size=8:allocator_release_"
         "to_os_interval_ms=-1";
}
