import { vi } from 'vitest';

// The files before this one used the same worker, and may have left it a clock that stands or globals of their own.
vi.useRealTimers();
vi.unstubAllGlobals();
vi.restoreAllMocks();
