import type { ScreenCaptureSource } from '#contract/exchanges/captureExchanges.ts';
import { bridge } from '#core/bridge/bridge.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';
import { createTickets } from '#core/state/tickets.ts';
import type { CaptureFailureCode, ScreenCaptureFailure } from '#voice/capture/captureFailures.ts';
import { type ScreenCaptureService, screenCaptureService } from '#voice/capture/screenCaptureService.ts';

export interface ScreenCheckState {
  readonly status:
    | 'not-tested'
    | 'checking'
    | 'picker-ready'
    | 'source-selected'
    | 'capture-ready'
    | 'stopped'
    | 'permission-blocked'
    | 'unavailable'
    | 'error';
  readonly sources: readonly ScreenCaptureSource[];
  readonly chosenId: string | undefined;
  readonly error: CaptureFailureCode | undefined;
  readonly stream: MediaStream | undefined;
  /** What came of it outlives the capture. */
  readonly result: 'none' | 'passed' | 'skipped' | 'blocked' | 'unavailable';
}

/** Proves before the first real share that this computer can show a screen. Nobody else sees it. */
export interface ScreenCheck extends ReadableStore<ScreenCheckState> {
  test(): Promise<void>;
  choose(sourceId: string): Promise<void>;
  /** For whoever shows the stream: whether there is a picture. */
  confirm(hasPicture: boolean): void;
  stop(): void;
  skip(): void;
  /** Ends everything, but what came of the check stays. */
  leave(): void;
}

const untested: ScreenCheckState = {
  status: 'not-tested',
  result: 'none',
  sources: [],
  chosenId: undefined,
  error: undefined,
  stream: undefined,
};

const outcomes: Record<CaptureFailureCode, Pick<ScreenCheckState, 'status' | 'result'>> = {
  SCREEN_CAPTURE_PERMISSION_DENIED: { status: 'permission-blocked', result: 'blocked' },
  SCREEN_CAPTURE_NO_SOURCES: { status: 'unavailable', result: 'unavailable' },
  SCREEN_CAPTURE_UNAVAILABLE: { status: 'unavailable', result: 'unavailable' },
  SCREEN_CAPTURE_FAILED: { status: 'error', result: 'none' },
};

type Capture = Awaited<ReturnType<ScreenCaptureService['acquireDesktopSourceMedia']>>;

export function createScreenCheck(capture: ScreenCaptureService, hasOwnPicker: () => boolean): ScreenCheck {
  const state = createStore(untested);
  const patch = (change: Partial<ScreenCheckState>) => state.update(current => ({ ...current, ...change }));
  const attempts = createTickets();
  /** The host takes one choice from each list. */
  let openListId: string | undefined;

  function begin(status: ScreenCheckState['status']): () => boolean {
    const isCurrent = attempts.take('attempt');
    for (const track of state.getSnapshot().stream?.getTracks() ?? []) track.stop();
    patch({ status, stream: undefined, error: undefined });
    return isCurrent;
  }
  function closeList(): void {
    if (openListId) void capture.cancelSelection(openListId);
    openListId = undefined;
  }
  const refuse = ({ error }: Pick<ScreenCaptureFailure, 'error'>) => patch({ error, ...outcomes[error] });

  async function list(isCurrent: () => boolean): Promise<readonly ScreenCaptureSource[] | undefined> {
    closeList();
    const answer = await capture.listSources();
    if (!isCurrent()) {
      if (answer.ok) void capture.cancelSelection(answer.requestId);
      return undefined;
    }
    if (!answer.ok) {
      refuse(answer);
      return undefined;
    }
    openListId = answer.requestId;
    patch({ sources: answer.sources });
    return answer.sources;
  }

  function show(answer: Capture, isCurrent: () => boolean): void {
    if (!answer.ok) {
      if (isCurrent()) refuse(answer);
      return;
    }
    const [track] = answer.stream.getVideoTracks();
    if (!isCurrent()) {
      track?.stop();
      return;
    }
    // The shared window was closed, or sharing ended from outside.
    track?.addEventListener('ended', () => {
      if (isCurrent()) end('stopped', 'none');
    });
    patch({ stream: answer.stream });
  }

  /** A list can be old or used up. Then another one is fetched, and shown only if it lacks what was chosen. */
  async function select(sourceId: string, isCurrent: () => boolean): Promise<string | undefined> {
    const listId = openListId;
    openListId = undefined;
    const answer = listId ? await capture.selectSource(listId, sourceId) : undefined;
    if (!isCurrent() || answer?.ok) return answer?.ok ? answer.source.id : undefined;
    const sources = await list(isCurrent);
    if (!sources) return undefined;
    if (!sources.some(({ id }) => id === sourceId)) {
      patch({ status: 'picker-ready', chosenId: undefined });
      return undefined;
    }
    const again = await capture.selectSource(openListId!, sourceId);
    openListId = undefined;
    if (isCurrent() && !again.ok) refuse(again);
    return again.ok ? again.source.id : undefined;
  }

  function end(status: ScreenCheckState['status'], result: ScreenCheckState['result']): void {
    begin(status);
    closeList();
    patch({ sources: [], chosenId: undefined, result });
  }

  return {
    getSnapshot: state.getSnapshot,
    subscribe: state.subscribe,

    async test() {
      const isCurrent = begin('checking');
      patch({ sources: [], chosenId: undefined, result: 'none' });
      if (!hasOwnPicker())
        return show(await capture.acquireBrowserDisplayMedia({ video: true, audio: false }), isCurrent);
      if (await list(isCurrent)) patch({ status: 'picker-ready' });
    },

    async choose(sourceId) {
      const isCurrent = begin('source-selected');
      patch({ chosenId: sourceId });
      const confirmedId = await select(sourceId, isCurrent);
      if (confirmedId && isCurrent()) show(await capture.acquireDesktopSourceMedia(confirmedId), isCurrent);
    },

    confirm(hasPicture) {
      if (hasPicture) return patch({ status: 'capture-ready', result: 'passed' });
      begin('error');
      refuse({ error: 'SCREEN_CAPTURE_FAILED' });
    },

    stop: () => end('stopped', 'none'),
    skip: () => end('not-tested', 'skipped'),
    leave() {
      const { result } = state.getSnapshot();
      end(result === 'passed' ? 'stopped' : 'not-tested', result);
    },
  };
}

export const screenCheck = createScreenCheck(screenCaptureService, () => bridge()?.screenCapture !== undefined);
