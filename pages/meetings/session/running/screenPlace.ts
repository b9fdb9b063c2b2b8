import { ask } from '#core/backend/ask.ts';
import type { ServiceBackend } from '#core/backend/serviceBackend.ts';
import { runtimeTelemetry } from '#core/logging/runtimeTelemetry.ts';
import { untilHeard } from '#core/network/untilHeard.ts';
import { createTickets } from '#core/state/tickets.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { VoiceSession } from '#voice/session/voiceSession.ts';
import type { MeetingSessionContext } from '../../model/joinRequest.ts';
import type { MeetingTokenService } from '../meetingTokenService.ts';
import type { MeetingState } from './meetingState.ts';

const claimFailed = failure('MEETING_SCREEN_SHARE_FAILED', 'The place for a shared screen could not be claimed.');
const placeTaken = failure('MEETING_SCREEN_TAKEN', 'Somebody else holds the place for a shared screen.');
const leaseSeconds = 7200;
/** For the media server to say that a screen may be sent. */
const patience = 3000;

interface Needs extends Pick<ServiceBackend, 'getClient'> {
  readonly credentials: MeetingTokenService;
  readonly voice: VoiceSession;
  readonly state: MeetingState;
}

export interface ScreenPlace {
  share(start: () => Promise<ServiceResult>): Promise<ServiceResult>;
  /**
   * Whoever comes in or leaves shows nothing, and gives their place back without having to wait. They may hold one of which
   * this page knows nothing: from before a crash, or because the word of its end got lost.
   */
  giveBack(meeting: MeetingSessionContext): void;
}

/** A meeting has one place for a shared screen. Whoever shares holds it until nothing of theirs is shown any more. */
export function createScreenPlace({ getClient, credentials, voice, state }: Needs): ScreenPlace {
  let held: MeetingSessionContext | undefined;
  let renewal: ReturnType<typeof setInterval> | undefined;
  let isShown = false;
  /** What was last asked of the place. */
  const wishes = createTickets();

  const targetOf = ({ roomId, sessionId }: MeetingSessionContext) => ({
    target_room_id: roomId,
    target_session_id: sessionId,
  });
  const claim = async (meeting: MeetingSessionContext) => {
    const request = { ...targetOf(meeting), target_lease_seconds: leaseSeconds };
    let isTaken = false;
    const answer = await ask(
      getClient,
      async client => {
        const reply = await client.rpc('claim_meeting_screen_share', request);
        // The backend says it with this word, alone or as a part of a longer one.
        isTaken = reply.error?.message.includes('CONFLICT') ?? false;
        return reply;
      },
      claimFailed,
    );
    return isTaken || (!answer.ok && answer.error.code === 'CONFLICT') ? placeTaken : answer;
  };
  /** Nobody else can show a screen before this is heard, and many stop theirs because their line is bad. */
  function free(meeting: MeetingSessionContext) {
    const isCurrent = state.ticket();
    const isLast = wishes.take('place');
    const say = () =>
      ask(getClient, client => client.rpc('release_meeting_screen_share', targetOf(meeting)), claimFailed);
    void untilHeard({ hasEnded: false }, say, () => isCurrent() && isLast());
  }

  function release() {
    const meeting = held;
    held = undefined;
    clearInterval(renewal);
    if (!meeting) return;
    runtimeTelemetry.recordOutcome('screen_grant_revoke', true);
    void credentials.revokeScreenGrant(meeting);
    free(meeting);
  }
  voice.subscribe(({ screenSharing }) => {
    if (isShown && !screenSharing) release();
    isShown = screenSharing;
  });

  return {
    giveBack: meeting => (held ? release() : free(meeting)),
    async share(start) {
      const { context } = state.getSnapshot();
      if (!context) return claimFailed;
      const isCurrent = state.ticket();
      wishes.take('place');
      const claimed = await claim(context);
      if (!claimed.ok) {
        // Only the answer may have got lost.
        if (claimed !== placeTaken && !held) free(context);
        return claimed;
      }
      held = context;
      // A film or a game may take longer than a place is given for.
      clearInterval(renewal);
      renewal = setInterval(claim, leaseSeconds * 500, context);
      const granted = await credentials.applyScreenGrant(context);
      runtimeTelemetry.recordOutcome('screen_grant_apply', granted.ok);
      // What was meant for the meeting isn't shown to those of a call that came meanwhile.
      if (!granted.ok || !(await isAllowed(voice)) || !isCurrent()) {
        release();
        return granted.ok || granted.error.code === 'MEETING_TOKEN_FAILED' ? claimFailed : granted;
      }
      const started = await start();
      if (started.ok) runtimeTelemetry.recordOutcome('screen_publish_after_grant', true);
      else {
        if (/timeout/i.test(started.error.code)) runtimeTelemetry.recordOutcome('track_publication_timeout', false);
        release();
      }
      // A place may be free before the screen of whoever had it has gone.
      return !started.ok && started.error.code === 'VOICE_SCREEN_SHARE_CONFLICT' ? placeTaken : started;
    },
  };
}

function isAllowed(voice: VoiceSession): Promise<boolean> {
  if (voice.getSnapshot().canShareScreen) return Promise.resolve(true);
  return new Promise(done => {
    const settle = (allowed: boolean) => {
      clearTimeout(timer);
      stop();
      done(allowed);
    };
    const stop = voice.subscribe(({ canShareScreen }) => canShareScreen && settle(true));
    const timer = setTimeout(settle, patience, false);
  });
}
