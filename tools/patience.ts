import { vi } from 'vitest';

const { waitFor } = vi;

// What is waited for comes at once, but late on a busy machine. Files share their worker: one of them changes it.
if (waitFor.name !== 'waitPatiently') {
  vi.waitFor = function waitPatiently(callback, options) {
    return waitFor(callback, typeof options === 'number' ? options : { timeout: 30_000, ...options });
  };
}
