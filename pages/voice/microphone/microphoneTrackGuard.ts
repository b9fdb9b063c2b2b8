import { createStore, type ReadableStore } from '#core/state/store.ts';
import { createTaskQueues } from '#core/state/taskQueues.ts';
import { lifecycleKey } from './lifecycleKey.ts';
import type {
  MicrophoneEvent,
  MicrophoneEventCode,
  MicrophoneGuardState,
  MicrophoneOperation,
} from './microphoneGuardState.ts';

/**
 * A track as the client of the media server holds it. It stays the same object when the client opens its device again,
 * while the media track inside is another one then.
 */
interface MicrophoneTrack {
  readonly mediaStreamTrack: MediaStreamTrack;
}

/** One exclusive operation, as it sees itself. */
export interface MicrophoneTurn {
  /** Its time has run out and the next has begun: whatever it still gets must be let go. */
  readonly isOver: boolean;
}

export interface MicrophoneTrackGuard extends ReadableStore<MicrophoneGuardState> {
  /**
   * Runs the operations one after another. One that takes longer than twenty seconds counts as failed, since a device
   * or a question for permission may never answer, and nobody could join another room until it does.
   */
  runExclusive<T>(code: MicrophoneOperation, operation: (turn: MicrophoneTurn) => Promise<T>): Promise<T>;
  prepareProcessorReplacement(detach: () => Promise<unknown>): Promise<void>;
  /** Holds the track in place of the one before, which is stopped. With a turn that is over, the new one is stopped. */
  adoptTrack(
    track: MicrophoneTrack,
    source: string,
    code?: MicrophoneOperation,
    turn?: MicrophoneTurn,
  ): 'adopted' | 'duplicate' | 'rejected';
  markProcessorAttached(track: MicrophoneTrack): boolean;
  releaseCurrent(code?: MicrophoneEventCode, stop?: boolean): boolean;
  /** With `expected`, only that track is released: a newer one stays. */
  cleanup(
    code: MicrophoneOperation,
    dispose: () => Promise<unknown>,
    options?: { readonly stop?: boolean; readonly expected?: MicrophoneTrack | undefined },
  ): Promise<boolean>;
  noteDeviceState(deviceId: string, isRemoved?: boolean): void;
  notePermission(permission: string): void;
  noteFallback(): void;
  /** Stops the microphone when the page goes. The answer takes that back. */
  bindShutdown(action: () => Promise<unknown>, target?: EventTarget): () => void;
}

const keptEvents = 64;

export function createMicrophoneTrackGuard({ limitMs = 20_000 } = {}): MicrophoneTrackGuard {
  const state = createStore<MicrophoneGuardState>({
    active: false,
    processorAttached: false,
    generation: 0,
    pendingOperations: 0,
    permission: 'prompt',
    ...record([], 'safe_mode_idle', 0),
  });
  const enqueue = createTaskQueues();
  let held: MicrophoneTrack | undefined;
  let unbind: (() => void) | undefined;

  const patch = (change: Partial<MicrophoneGuardState>) => state.update(before => ({ ...before, ...change }));
  const note = (
    code: MicrophoneEventCode,
    keys: Pick<MicrophoneEvent, 'trackKey' | 'deviceKey'> = {},
    change: Partial<MicrophoneGuardState> = {},
  ) => state.update(before => ({ ...before, ...change, ...record(before.events, code, before.generation, keys) }));
  const pend = (by: 1 | -1) => state.update(old => ({ ...old, pendingOperations: old.pendingOperations + by }));
  const nextTurn = () => state.update(before => ({ ...before, generation: before.generation + 1 }));

  function release(code: MicrophoneEventCode, stop: boolean): boolean {
    const track = held;
    held = undefined;
    if (stop) track?.mediaStreamTrack.stop();
    const free = { active: false, activeTrackKey: undefined, processorAttached: false };
    if (track) note(code, keyOf(track), free);
    else patch(free);
    return Boolean(track);
  }

  async function runExclusive<T>(
    code: MicrophoneOperation,
    operation: (turn: MicrophoneTurn) => Promise<T>,
  ): Promise<T> {
    pend(1);
    try {
      return await enqueue('microphone', () => {
        nextTurn();
        note(code);
        return withinLimit(operation, limitMs);
      });
    } finally {
      pend(-1);
    }
  }

  return {
    getSnapshot: state.getSnapshot,
    subscribe: state.subscribe,
    runExclusive,

    async prepareProcessorReplacement(detach) {
      if (!held && !state.getSnapshot().processorAttached) return;
      await detach().catch(() => {});
      note('processor_detached', keyOf(held), { processorAttached: false });
    },

    adoptTrack(track, source, code = 'initial_attach', turn) {
      if (source !== 'microphone') {
        note('source_isolated');
        return 'rejected';
      }
      if (turn?.isOver) {
        if (track !== held) track.mediaStreamTrack.stop();
        return 'rejected';
      }
      if (track === held) {
        note('duplicate_attach_prevented', keyOf(track));
        return 'duplicate';
      }
      const before = held;
      before?.mediaStreamTrack.stop();
      held = track;
      const { trackKey: activeTrackKey } = keyOf(track);
      const isHeld = { active: true, activeTrackKey, processorAttached: false };
      note(before ? 'track_replaced' : code, keyOf(track), isHeld);
      return 'adopted';
    },

    markProcessorAttached(track) {
      const isNew = track === held && !state.getSnapshot().processorAttached;
      if (isNew) patch({ processorAttached: true });
      else note('duplicate_processor_prevented', keyOf(track));
      return isNew;
    },

    releaseCurrent: (code = 'track_released', stop = false) => release(code, stop),

    cleanup: (code, dispose, { stop = true, expected } = {}) =>
      runExclusive(code, async () => {
        if (expected && held && held !== expected) {
          note('cleanup_skipped', keyOf(expected));
          return false;
        }
        await dispose().catch(() => {});
        release('track_released', stop);
        note('cleanup_complete');
        return true;
      }),

    noteDeviceState(deviceId, isRemoved = false) {
      const deviceKey = lifecycleKey('device', deviceId);
      patch({ selectedDeviceKey: deviceKey });
      if (isRemoved) note('device_removed_fallback', { deviceKey });
    },

    notePermission(permission) {
      const before = state.getSnapshot().permission;
      patch({ permission });
      if (permission === 'denied') note('permission_denied');
      else if (permission === 'granted' && before === 'denied') note('permission_restored');
    },

    noteFallback: () => note('fallback_standard'),

    bindShutdown(action, target = window) {
      unbind?.();
      const shutDown = () => {
        nextTurn();
        release('app_shutdown', true);
        action().catch(() => {});
      };
      target.addEventListener('beforeunload', shutDown);
      unbind = () => target.removeEventListener('beforeunload', shutDown);
      return unbind;
    },
  };
}

export const microphoneTrackGuard = createMicrophoneTrackGuard();

const keyOf = (track: MicrophoneTrack | undefined) => ({ trackKey: lifecycleKey('track', track?.mediaStreamTrack.id) });

function record(
  events: readonly MicrophoneEvent[],
  code: MicrophoneEventCode,
  generation: number,
  keys: Pick<MicrophoneEvent, 'trackKey' | 'deviceKey'> = {},
): Pick<MicrophoneGuardState, 'events' | 'lastEvent'> {
  const event = { code, at: new Date().toISOString(), generation, ...keys };
  return { events: [...events, event].slice(-keptEvents), lastEvent: code };
}

async function withinLimit<T>(operation: (turn: MicrophoneTurn) => Promise<T>, limitMs: number): Promise<T> {
  const turn = { isOver: false };
  const { promise: isTooLate, reject } = Promise.withResolvers<never>();
  const timer = setTimeout(() => {
    turn.isOver = true;
    reject(new Error('The microphone did not answer in time'));
  }, limitMs);
  try {
    return await Promise.race([operation(turn), isTooLate]);
  } finally {
    clearTimeout(timer);
  }
}
