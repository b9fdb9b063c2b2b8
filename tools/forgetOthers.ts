import { vi } from 'vitest';
import { serverClock } from '#core/backend/serverClock.ts';

// The files before this one used the same worker, and may have left it a clock that stands or globals of their own.
vi.useRealTimers();
vi.unstubAllGlobals();
vi.restoreAllMocks();

// Node has no page to listen to. What still waits for the network when its test is over must not break a later one.
globalThis.addEventListener ??= () => {};
globalThis.removeEventListener ??= () => {};

// They may also have met a backend whose clock differs. While this one stands, both say the same to the millisecond.
vi.useFakeTimers({ toFake: ['Date'] });
serverClock.follow()(new Date().toISOString());
vi.useRealTimers();
