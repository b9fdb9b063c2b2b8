import { failure, renameRefusal, type ServiceResult } from '#core/values/serviceResult.ts';
import { isLiveBroadcastRoomForSession } from '../../../credentials/roomNames.ts';
import type { RoomEntrance } from '../../voiceOperations.ts';
import type { VoiceCredential, VoiceIntent, VoiceJoinRequest, VoiceTokenRequest } from '../../voiceRequests.ts';
import { idleVoice } from '../../voiceSnapshot.ts';
import { failVoiceSession, isFinal } from '../failures.ts';
import { overtaken, type VoiceResult, type VoiceState, type WayIn } from '../state.ts';
import type { Attempts } from './attempts.ts';
import type { RoomEnd } from './roomEnd.ts';
import { createSingleFlight } from './singleFlight.ts';

interface Needs {
  readonly state: VoiceState;
  readonly attempts: Attempts;
  readonly end: RoomEnd;
  fetchToken(request: VoiceTokenRequest): Promise<ServiceResult<VoiceCredential>>;
}

export interface Entrance extends Omit<RoomEntrance, 'refreshAuthorization' | 'getDiagnosticsSummary'> {
  /** Comes back with a credential for something else, such as a screen. Everything stays as people have it. */
  rejoin(intent: VoiceIntent): Promise<VoiceResult>;
}

export function createEntrance({ state, attempts, end, fetchToken }: Needs): Entrance {
  const flights = createSingleFlight<VoiceResult>(overtaken);

  const renewFor = (request: VoiceTokenRequest) => renewBy(() => fetchToken(request));

  async function enter(way: WayIn, credential?: VoiceCredential) {
    const answer = await flights.run(way.key, () => attempts.enter(way, credential));
    // Who isn't let in stays elsewhere, as they are there.
    if (!flights.running) state.mutedNext = undefined;
    return answer;
  }

  function wish({ cameraEnabled = false, cameraDeviceId = 'default', ...request }: Partial<VoiceJoinRequest>) {
    const { muted, deafened } = { ...state.getSnapshot(), ...request };
    Object.assign(state.wishes, { camera: cameraEnabled, cameraDevice: cameraDeviceId });
    state.publish({ deafened });
    state.mutedNext = muted;
    if (!state.isLive()) state.arrive();
  }
  const isThere = (key: string) => state.isLive() && !state.isEntering && state.way?.key === key;

  return {
    async requestToken(request) {
      const answer = await fetchToken(request);
      // Over a running conversation, nothing is said of what it has no part in.
      return answer.ok || state.isLive() || state.isEntering ? answer : failVoiceSession(state, answer);
    },

    async join(request) {
      const way = describeWay(request, renewFor(request));
      const needsScreen = request.intent === 'screen' && state.intent !== 'screen';
      if (isThere(way.key) && !needsScreen) return state.succeed();
      wish(request.intent === 'watch' ? { muted: true } : request);
      return enter(way);
    },

    async connectAuthorizedToken(credential, context, { renewToken, ...wishes } = {}) {
      const { roomName, identity, intent, canPublishAudio, canPublishVideo, canPublishScreen } = credential;
      const rights = [canPublishAudio, canPublishVideo, canPublishScreen];
      const key = JSON.stringify([context.communityId, context.channelId, roomName, identity, intent, rights]);
      const renew = renewToken && renewBy(renewToken);
      if (isThere(key)) {
        if (renew) state.way!.renew = renew;
        return state.succeed();
      }
      wish(wishes);
      return enter({ key, context, renew }, credential);
    },

    async rejoin(intent) {
      const { request } = state.way ?? {};
      if (!request) return failure('VOICE_ROOM_UNAVAILABLE', 'This room was not entered by a request.');
      const next = { ...request, intent };
      return attempts.comeBack(describeWay(next, renewFor(next)));
    },

    async reconnect() {
      const { errorCode } = state.getSnapshot();
      if (errorCode && isFinal(errorCode)) return failure(errorCode, 'The server has ended this session.');
      const { way } = state;
      if (!way?.renew)
        return failVoiceSession(state, failure('VOICE_ROOM_UNAVAILABLE', 'There is no room to return to.'));
      const running = attempts.returning ?? flights.running;
      if (running) return running;
      if (state.isLive()) return state.succeed();
      state.counts.reconnects++;
      return attempts.comeBack(way);
    },

    canReconnect() {
      const { status, errorCode } = state.getSnapshot();
      const isLost =
        ['disconnected', 'reconnecting'].includes(status) ||
        ['VOICE_CONNECTION_FAILED', 'VOICE_ROOM_UNAVAILABLE'].includes(errorCode ?? '');
      return isLost && !isFinal(errorCode) && state.way?.renew !== undefined;
    },

    async leave() {
      state.begin();
      flights.forget();
      state.isEntering = false;
      state.way = undefined;
      Object.assign(state.wishes, { muted: true, camera: false, cameraDevice: 'default' });
      const goodbye = state.room && end.teardownRoom(state.room);
      const { audioQuality } = state.getSnapshot();
      state.publish({ ...idleVoice, audioQuality });
      await goodbye;
    },

    getLocalParticipantIdentity: () => state.room?.localParticipant.identity ?? null,
  };
}

function describeWay(request: VoiceJoinRequest, renew: NonNullable<WayIn['renew']>): WayIn {
  const { communityId, communityName, channelId, channelName, roomName, liveSessionId } = request;
  const { intent = 'voice', requestCamera, watchBroadcasterIdentity } = request;
  const context = {
    communityId,
    channelId,
    ...(communityName && { communityName }),
    ...(channelName && { channelName }),
    ...(intent === 'watch' && ({ isWatching: true } as const)),
    ...(intent === 'broadcast' &&
      isLiveBroadcastRoomForSession(roomName ?? '', liveSessionId) &&
      ({ isBroadcasting: true } as const)),
  };
  // Who shares a screen is where they wanted to be when they came to talk.
  const purpose = intent === 'screen' ? 'voice' : intent;
  const key = [communityId, channelId, roomName, liveSessionId, purpose, requestCamera, watchBroadcasterIdentity];
  return { key: JSON.stringify(key), context, request, renew };
}

/** Without the backend there is no way in either, and it is worth trying again. */
const renewBy = (fetch: () => Promise<ServiceResult<VoiceCredential>>) => async () =>
  renameRefusal(await fetch(), { NETWORK: 'VOICE_CONNECTION_FAILED' });
