import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { loggingService } from '#core/logging/loggingService.ts';
import { createTaskQueues } from '#core/state/taskQueues.ts';
import { createTickets } from '#core/state/tickets.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { kept } from '#shell/kernel/kept.ts';
import { isEndedLiveStatus } from '../shares/liveScreenShareLiveness.ts';
import { type LiveScreenShareService, liveScreenShareService } from '../shares/liveScreenShareService.ts';
import type { LiveShareSession, LiveShareUpsertInput } from '../shares/liveShare.ts';
import { ownStream } from './ownStream.ts';
import { type GetScreenTrack, startPreviewCapture } from './parts/previewCapture.ts';

/** Makes the picture smaller for everybody, and answers whether that worked. */
export type ApplyEconomy = (track: MediaStreamTrack) => Promise<boolean>;

/**
 * Why the backend says that a stream is over: a moderator has stopped it, it was ended from elsewhere, or its broadcaster
 * was taken for gone, as after minutes without a connection.
 */
export type StreamLoss = 'terminated' | 'ended' | 'silent';

interface OwnShare {
  readonly id: string;
  participantCount: number;
  /** When the backend last said that it goes on. */
  confirmedAt: number;
  readonly onLost: ((loss: StreamLoss) => void) | undefined;
  stop(): void;
}

interface Needs {
  readonly shares: Pick<
    LiveScreenShareService,
    'upsertLiveShare' | 'heartbeatLiveShare' | 'endLiveShare' | 'requiresEconomyQuality' | 'subscribeToLiveShareSession'
  >;
  capture(id: string, getTrack: GetScreenTrack): () => void;
  /** Hears which stream is kept alive; null when there is none any more. */
  onChange(id: string | null): void;
}

export const liveHeartbeatIntervalMs = 20_000;
/** Within so many milliseconds after an answered sign of life no backend takes a broadcaster for gone. */
const certainlyThere = 60_000;

const toCount = (people: number): number => Math.max(0, Math.trunc(people));

/** Keeps this window's own stream alive: one at a time, until it is ended here or by somebody else. */
export function createLiveScreenShareRegistry({ shares, capture, onChange }: Needs) {
  const inTurn = createTaskQueues();
  const registrations = createTickets();
  let own: OwnShare | undefined;

  function warn(message: string, answer: ServiceResult): void {
    if (!answer.ok) loggingService.logWarn(message, { code: answer.error.code }, 'live');
  }

  function forget(): void {
    if (!own) return;
    own.stop();
    own = undefined;
    onChange(null);
  }

  async function beat(share: OwnShare): Promise<void> {
    const answer = await shares.heartbeatLiveShare(share.id, { participantCount: share.participantCount });
    warn('Corvela Live heartbeat failed', answer);
    if (!answer.ok || own !== share) return;
    if (!isEndedLiveStatus(answer.data.status)) {
      share.confirmedAt = Date.now();
      return;
    }
    forget();
    const wasSilent = Date.now() - share.confirmedAt > certainlyThere;
    share.onLost?.(answer.data.status === 'terminated' ? 'terminated' : wasSilent ? 'silent' : 'ended');
  }

  function keepAlive(
    id: string,
    participantCount: number,
    getTrack: GetScreenTrack,
    applyEconomy?: ApplyEconomy,
    onLost?: OwnShare['onLost'],
  ) {
    forget();
    let isChecking = false;
    let isSmall = applyEconomy === undefined;
    async function checkBudget(): Promise<void> {
      if (isSmall || isChecking || !getTrack()) return;
      isChecking = true;
      const track = (await shares.requiresEconomyQuality()) && own === share ? getTrack() : null;
      isSmall = track !== null && (await applyEconomy!(track));
      isChecking = false;
    }
    const timer = setInterval(() => {
      void beat(share);
      void checkBudget();
    }, liveHeartbeatIntervalMs);
    const stopCapture = capture(id, getTrack);
    const stopFollowing = shares.subscribeToLiveShareSession(id, { onEnd: () => void beat(share) });
    const share: OwnShare = {
      id,
      participantCount: toCount(participantCount),
      confirmedAt: Date.now(),
      onLost,
      stop() {
        clearInterval(timer);
        stopCapture();
        stopFollowing();
      },
    };
    own = share;
    onChange(id);
    return share;
  }

  async function end(id: string): Promise<ServiceResult<LiveShareSession>> {
    const answer = await shares.endLiveShare(id);
    warn('Corvela Live end-session failed', answer);
    return answer;
  }

  return {
    /**
     * Answers the stream's id, or null if it couldn't begin or was ended before it had. `onLost` runs when it is over
     * without this window having ended it.
     */
    registerLiveShare(
      input: LiveShareUpsertInput,
      getTrack: GetScreenTrack,
      applyEconomy?: ApplyEconomy,
      onLost?: OwnShare['onLost'],
    ): Promise<string | null> {
      const isWanted = registrations.take('share');
      return inTurn('share', async () => {
        if (!isWanted()) return null;
        const answer = await shares.upsertLiveShare(input);
        warn('Corvela Live registration failed', answer);
        if (!answer.ok) return null;
        const { id } = answer.data;
        const people = input.participantCount ?? answer.data.participantCount;
        if (isWanted()) return keepAlive(id, people, getTrack, applyEconomy, onLost).id;
        await end(id);
        return null;
      });
    },

    /** Takes over a stream that has begun in another way. */
    resumeLiveShare(
      id: string,
      participantCount: number,
      getTrack: GetScreenTrack,
      applyEconomy?: ApplyEconomy,
      onLost?: OwnShare['onLost'],
    ): void {
      if (!id) return;
      registrations.clear();
      void beat(keepAlive(id, participantCount, getTrack, applyEconomy, onLost));
    },

    updateLiveShareParticipantCount(id: string, participantCount: number): void {
      if (own?.id !== id) return;
      own.participantCount = toCount(participantCount);
      void beat(own);
    },

    /** Without an id it ends this window's own stream, also one that is only about to begin. */
    endLiveShareRegistration(id = own?.id): Promise<ServiceResult<LiveShareSession | null>> {
      if (id === own?.id) {
        registrations.clear();
        forget();
      }
      // After what is still on its way: the next stream of the same channel must not be the one that ends here.
      return inTurn('share', async () => (id ? end(id) : { ok: true, data: null }));
    },

    getRegisteredLiveShareId: (): string | null => own?.id ?? null,
  };
}

export const liveScreenShareRegistry = kept('liveScreenShareRegistry', ({ use }) =>
  createLiveScreenShareRegistry({
    shares: liveScreenShareService,
    capture: (id, getTrack) => startPreviewCapture(serviceBackend, id, getTrack),
    onChange: use(ownStream).set,
  }),
);
