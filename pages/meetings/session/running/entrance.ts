import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { VoiceCredential } from '#voice/session/voiceRequests.ts';
import type { VoiceSession } from '#voice/session/voiceSession.ts';
import type { MeetingJoinRequest, MeetingSessionContext } from '../../model/joinRequest.ts';
import type { MeetingError } from '../../model/meetingSessionSnapshot.ts';
import { capabilitiesForRole, type PublishRights } from '../../model/roles.ts';
import type { MeetingService } from '../meetingOperations.ts';
import type { MeetingAuthorization, MeetingTokenService } from '../meetingTokenService.ts';
import type { MeetingNews } from './meetingNews.ts';
import { type MeetingAnswer, type MeetingState, overtaken } from './meetingState.ts';

interface Needs {
  readonly state: MeetingState;
  readonly voice: VoiceSession;
  readonly credentials: MeetingTokenService;
  readonly news: MeetingNews;
  /** Shows who is there, as soon as the room is connected. */
  showRoom(): void;
  cancelRequest(entryId: string): Promise<ServiceResult>;
  end(error: MeetingError | null): void;
}

export interface Entrance extends Omit<MeetingService, 'sendReaction' | 'shareScreen'> {
  /** Goes in as people last wanted to, with a fresh credential. */
  enter(): Promise<MeetingAnswer>;
}

type Waiting = Extract<MeetingAuthorization, { state: 'waiting' }>;

const nameOf = ({ roomId, sessionId }: MeetingSessionContext) => `${roomId}:${sessionId}`;

export function createEntrance({ state, voice, credentials, news, ...needs }: Needs): Entrance {
  let running: { readonly name: string; readonly answer: Promise<MeetingAnswer> } | undefined;

  async function connect(
    context: MeetingSessionContext,
    credential: VoiceCredential & PublishRights,
  ): Promise<MeetingAnswer> {
    const isCurrent = state.ticket();
    const { muted, cameraEnabled } = state.getSnapshot();
    const { communityId, communityName, channelId, roomTitle: channelName, roomId: meetingRoomId } = context;
    const service = await voice.open();
    if (!isCurrent()) return overtaken();
    state.roomName = credential.roomName;
    const answer = await service.connectAuthorizedToken(
      credential,
      { communityId, communityName, channelId, channelName, meetingRoomId },
      {
        muted,
        cameraEnabled,
        ...(state.cameraDeviceId && { cameraDeviceId: state.cameraDeviceId }),
        // It may have moved to another room meanwhile.
        renewToken: () => renew(state.getSnapshot().context ?? context),
      },
    );
    if (!isCurrent()) return overtaken();
    if (!answer.ok) {
      const { code } = answer.error;
      const isDenied = code === 'VOICE_PERMISSION_DENIED';
      const reason = isDenied ? 'MEETING_PERMISSION_DENIED' : 'MEETING_CONNECTION_FAILED';
      return state.fail({ code: reason, recoverable: true, providerCode: code });
    }
    state.move('connected');
    needs.showRoom();
    return state.succeed();
  }

  async function renew(context: MeetingSessionContext): Promise<ServiceResult<VoiceCredential>> {
    const answer = await credentials.fetchToken(context);
    if (!answer.ok) return answer;
    if (answer.data.state === 'waiting')
      return failure('VOICE_ACCESS_REVOKED', 'A host has to admit this person anew.');
    return { ok: true, data: answer.data.credential };
  }

  function wait(context: MeetingSessionContext, { role, waitingEntryId: id }: Waiting): MeetingAnswer {
    news.followRequest(context, id);
    state.move('waiting', { role, capabilities: capabilitiesForRole(role), waitingEntry: { id, status: 'waiting' } });
    return state.succeed();
  }

  async function enter(): Promise<MeetingAnswer> {
    const { context } = state.getSnapshot();
    if (!context || !state.move('token-loading', { error: null })) return overtaken();
    const isCurrent = state.ticket();
    const began = Date.now();
    const answer = await credentials.fetchToken(context);
    if (!isCurrent()) return overtaken();
    if (!answer.ok) {
      return state.fail({ code: 'MEETING_TOKEN_UNAVAILABLE', recoverable: true, providerCode: answer.error.code });
    }
    if (answer.data.state === 'waiting') return wait(context, answer.data);
    news.follow(context);
    const { role, credential } = answer.data;
    const capabilities = capabilitiesForRole(role, credential);
    if (!state.move('connecting', { role, capabilities, waitingEntry: null })) return overtaken();
    const entered = await connect(context, credential);
    if (entered.ok) state.history.joinMs = Date.now() - began;
    return entered;
  }

  /** Whoever presses twice, or is admitted while they press, goes in once. */
  function enterOnce(): Promise<MeetingAnswer> {
    const { context } = state.getSnapshot();
    if (!context) return Promise.resolve(failure('MEETING_CONTEXT_INVALID', 'Choose a meeting before retrying.'));
    const name = nameOf(context);
    if (running?.name === name) return running.answer;
    const own = { name, answer: enter() };
    running = own;
    return own.answer.finally(() => {
      if (running === own) running = undefined;
    });
  }

  async function leave(): Promise<void> {
    const { phase, waitingEntry } = state.getSnapshot();
    // Whoever couldn't get in, or back, may talk elsewhere by now.
    const isRoomOurs = state.roomName !== undefined && phase !== 'failed';
    running = undefined;
    // A host would let in somebody who is gone. Where it fails, the request runs out by itself.
    if (phase === 'waiting' && waitingEntry?.status === 'waiting') void needs.cancelRequest(waitingEntry.id);
    // First of all nobody hears them any more.
    const goodbye = isRoomOurs ? voice.service?.leave() : undefined;
    needs.end(null);
    await goodbye;
  }

  async function prepare({ muted = true, cameraEnabled = false, cameraDeviceId, ...context }: MeetingJoinRequest) {
    if (state.roomName !== undefined) await leave();
    running = undefined;
    // Whoever still waited at another door doesn't come in by its answer.
    news.stop();
    state.begin(context, { muted, cameraEnabled, ...(cameraDeviceId && { cameraDeviceId }) });
    // It arrives while people look at themselves. Whoever joins asks again, and hears of a failure then.
    voice.open().catch(() => {});
  }

  return {
    prepare,
    leave,
    enter: enterOnce,
    retry: enterOnce,
    async join(request) {
      const { context, phase } = state.getSnapshot();
      const isSame = context !== null && nameOf(context) === nameOf(request);
      if (isSame && phase === 'connected') return state.succeed();
      if (isSame && running) return running.answer;
      if (!isSame || phase === 'idle' || phase === 'ended') await prepare(request);
      else {
        state.cameraDeviceId = request.cameraDeviceId;
        state.publish({ muted: request.muted ?? true, cameraEnabled: request.cameraEnabled ?? false });
      }
      return enterOnce();
    },
  };
}
