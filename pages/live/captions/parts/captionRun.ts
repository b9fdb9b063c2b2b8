import type { UiLanguageCode } from '#contract/languages.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';
import { createTickets } from '#core/state/tickets.ts';
import type { VoiceSession } from '#voice/session/voiceSession.ts';
import { appendLiveCaptionSegment, type LiveCaptionSegment, parseLiveCaptionSegment } from '../liveCaptionSegment.ts';
import type { LiveCaptionService } from '../liveCaptionService.ts';
import type { LiveCaptionStatus } from '../liveCaptionStatus.ts';

interface Needs {
  readonly captions: LiveCaptionService;
  /** By stream: whether its broadcaster has taken back their consent, and nobody has confirmed that yet. */
  readonly withdrawals: ReadableStore<ReadonlyMap<string, unknown>>;
  readonly voice: Pick<VoiceSession, 'open'>;
}

/** Whose captions somebody sees, and how. */
export interface CaptionWish {
  readonly sessionId: string;
  readonly userId: string;
  readonly language: UiLanguageCode;
  /** They want to read translations. */
  readonly isListening: boolean;
  /** They read what they say themselves. */
  readonly manages: boolean;
}

interface CaptionState {
  readonly status: LiveCaptionStatus | null;
  readonly lines: readonly LiveCaptionSegment[];
  readonly hasFailed: boolean;
  readonly isStarting: boolean;
}

export interface CaptionRun extends ReadableStore<CaptionState> {
  follow(): () => void;
  start(language: UiLanguageCode, dubConsentVersion?: string): Promise<void>;
}

const pauseBetweenPolls = 5_000;
const lifetimeOfLines = 12_000;
const nothing: CaptionState = { status: null, lines: [], hasFailed: false, isStarting: false };

/** Follows the captions of one stream for one reader. */
export function createCaptionRun({ captions, withdrawals, voice }: Needs, wish: CaptionWish): CaptionRun {
  const { sessionId, userId, language, isListening, manages } = wish;
  const state = createStore(nothing);
  const answers = createTickets();
  const know = (news: Partial<CaptionState>) => state.update(known => ({ ...known, ...news }));
  const isWithdrawn = () => withdrawals.getSnapshot().has(sessionId);

  async function poll(signal: AbortSignal): Promise<void> {
    if (state.getSnapshot().isStarting) return;
    const isLatest = answers.take('status');
    const question = { action: 'status', sessionId, userId, targetLanguage: language, listen: isListening } as const;
    const answer = await captions.request(question, signal);
    if (!isLatest() || signal.aborted) return;
    if (answer.ok) {
      const hasLines = answer.data.status === 'active';
      know({ status: answer.data, hasFailed: false, ...(!hasLines && { lines: [] }) });
    }
    // A broadcaster must be able to take back their consent also now.
    else know({ hasFailed: true, ...(!manages && { status: null, lines: [] }) });
  }

  return {
    getSnapshot: state.getSnapshot,
    subscribe: state.subscribe,

    follow() {
      const ending = new AbortController();
      const { signal } = ending;
      const look = () => void poll(signal);
      const stops = [
        withdrawals.subscribe(() => {
          // Whoever stops captions sees at once that they mean it, however late the answer is.
          if (isWithdrawn()) know({ lines: [] });
          look();
        }),
      ];
      const polling = setInterval(look, pauseBetweenPolls);
      const tidying = setInterval(() => {
        const { lines } = state.getSnapshot();
        const recent = lines.filter(({ receivedAt }) => Date.now() - receivedAt < lifetimeOfLines);
        if (recent.length < lines.length) know({ lines: recent });
      }, 1_000);
      if (isListening || manages) {
        // The stream runs on the same code: only whoever signs out meanwhile doesn't get it.
        voice.open().then(
          room => {
            if (signal.aborted) return;
            const stop = room.subscribeLiveCaptions(caption => {
              const { status, lines } = state.getSnapshot();
              const line = parseLiveCaptionSegment(caption, status, isListening ? language : null);
              if (line && !isWithdrawn()) know({ lines: appendLiveCaptionSegment(lines, line) });
            });
            stops.push(stop);
          },
          () => {},
        );
      }
      look();
      return () => {
        ending.abort();
        clearInterval(polling);
        clearInterval(tidying);
        for (const stop of stops) stop();
      };
    },

    async start(spoken, dubConsentVersion) {
      if (state.getSnapshot().isStarting) return;
      const isCurrent = answers.take('status');
      know({ isStarting: true });
      const answer = await captions.request({
        action: 'start',
        sessionId,
        userId,
        language: spoken,
        ...(dubConsentVersion && { dubConsentVersion }),
      });
      if (!isCurrent()) return;
      know({ isStarting: false, hasFailed: !answer.ok, lines: [], ...(answer.ok && { status: answer.data }) });
    },
  };
}
