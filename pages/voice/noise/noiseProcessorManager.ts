import { createStore, type ReadableStore } from '#core/state/store.ts';
import type { LoadNoiseProcessor, NoiseProcessor, NoiseProcessorProvider } from './noiseProcessorRuntime.ts';
import { nameMode, type ProcessorMode, type ProcessorStatus } from './noiseShieldState.ts';

interface NoiseProcessorState {
  readonly requestedMode: ProcessorMode | null;
  readonly status: ProcessorStatus;
  readonly provider: string | null;
  readonly attachedTrackId: string | null;
  readonly initializationDurationMs: number | null;
  readonly errorCode: string | null;
  readonly reason: string | null;
}

/** The local microphone as the media server's client holds it. */
export interface ProcessableTrack {
  readonly mediaStreamTrack: MediaStreamTrack;
  readonly setProcessor: (processor: never) => Promise<unknown>;
  readonly stopProcessor: () => Promise<unknown>;
}

export interface NoiseProcessorManager extends ReadableStore<NoiseProcessorState> {
  attach(track: ProcessableTrack, source: string, mode: ProcessorMode): Promise<NoiseProcessorState>;
  detach(reason?: string): Promise<NoiseProcessorState>;
  dispose(): Promise<NoiseProcessorState>;
}

const free = { provider: null, attachedTrackId: null, errorCode: null } as const;

/** Owns the one filter of the microphone. What was overtaken while it loaded lets go of what it made. */
export function createNoiseProcessorManager(load: LoadNoiseProcessor): NoiseProcessorManager {
  const state = createStore<NoiseProcessorState>({
    ...free,
    requestedMode: null,
    status: 'idle',
    initializationDurationMs: null,
    reason: null,
  });
  let latest = {};
  let attached: { track: ProcessableTrack; handle: NoiseProcessor } | undefined;

  function patch(change: Partial<NoiseProcessorState>): NoiseProcessorState {
    state.update(before => ({ ...before, ...change }));
    return state.getSnapshot();
  }

  async function release(status: ProcessorStatus, reason: string | null): Promise<NoiseProcessorState> {
    const before = attached;
    attached = undefined;
    const released = patch({ ...free, status, reason });
    if (before) await letGo(before.track, before.handle);
    return released;
  }

  return {
    getSnapshot: state.getSnapshot,
    subscribe: state.subscribe,

    async attach(track, source, requestedMode) {
      if (source !== 'microphone')
        return patch({
          requestedMode,
          status: 'unsupported',
          errorCode: 'PROCESSOR_UNSUPPORTED',
          reason: 'Duzuv Azerid processors are restricted to the local microphone track.',
        });
      const before = state.getSnapshot();
      if (attached?.track === track && before.requestedMode === requestedMode && before.status === 'active')
        return before;

      const own = {};
      latest = own;
      const isCurrent = () => latest === own;
      await release('idle', null);
      if (!isCurrent()) return state.getSnapshot();
      const startedAt = performance.now();
      const measure = () => ({ initializationDurationMs: performance.now() - startedAt });
      const fail = (errorCode: string, reason: string, provider: string | null = null) =>
        isCurrent()
          ? patch({ ...free, ...measure(), status: 'fallback-standard', errorCode, reason, provider })
          : state.getSnapshot();
      patch({ requestedMode, status: 'loading', initializationDurationMs: null });

      let provider: NoiseProcessorProvider;
      try {
        const loaded = await load();
        if (!loaded.ok) return fail(loaded.code, loaded.reason);
        provider = loaded.provider;
      } catch {
        return fail('PROCESSOR_LOAD_FAILED', 'Enhanced Duzuv Azerid could not load. Standard mode remains active.');
      }
      if (!isCurrent()) return state.getSnapshot();
      const { packageName } = provider;
      if (!provider.supportsMode(requestedMode)) {
        const reason = `${nameMode(requestedMode)} is unsupported by the configured provider. Standard mode remains active.`;
        return fail('PROCESSOR_UNSUPPORTED', reason, packageName);
      }

      patch({ status: 'ready', provider: packageName });
      let handle: NoiseProcessor | undefined;
      try {
        handle = await provider.createProcessor(requestedMode);
        if (isCurrent()) {
          await track.setProcessor(handle.processor as never);
          await handle.setEnabled(true);
        }
        if (!isCurrent()) {
          await letGo(track, handle);
          return state.getSnapshot();
        }
      } catch {
        if (handle) await letGo(track, handle);
        const reason = 'Enhanced Duzuv Azerid could not attach to the microphone. Standard mode remains active.';
        return fail('PROCESSOR_ATTACH_FAILED', reason);
      }
      attached = { track, handle };
      const attachedTrackId = track.mediaStreamTrack.id;
      return patch({ ...measure(), status: 'active', attachedTrackId, errorCode: null, reason: null });
    },

    detach(reason = 'Noise processor detached from the microphone.') {
      latest = {};
      return release('disposed', reason);
    },
    dispose() {
      latest = {};
      patch({ requestedMode: null });
      return release('disposed', 'Noise processor resources were released.');
    },
  };
}

/** A filter that can't be stopped properly is gone with its track. */
const letGo = (track: ProcessableTrack, handle: NoiseProcessor) =>
  Promise.allSettled([track.stopProcessor(), handle.dispose()]);
