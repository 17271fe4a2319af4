// What the sanitizers begin with in every test.

extern "C" const char* __asan_default_options();

// While looking for leaks, the sanitizer reads the thread-local memory of libraries. A driver's
// thread that ends at that moment takes it away, and the search crashes.
const char* __asan_default_options() { return "intercept_tls_get_addr=0"; }
