import type { ServiceResult } from '#core/values/serviceResult.ts';
import { sfuCredentials } from '../credentials/sfuCredentials.ts';
import type { VoiceSession } from '../session/voiceSession.ts';
import type { DirectCallRecord } from './directCallRecord.ts';

/** A call belongs to no community: nothing there shows it as a room. */
const noChannel = { communityId: '', channelId: '' };

/** Connects to the room of a call, with the camera on where people want to see each other. */
export async function enterCallRoom(
  session: VoiceSession,
  { id: callId, conversationId, callType }: Pick<DirectCallRecord, 'id' | 'conversationId' | 'callType'>,
): Promise<ServiceResult> {
  const [service, credential] = await Promise.all([
    session.open(),
    sfuCredentials.fetchDirectToken({ conversationId, callId }),
  ]);
  if (!credential.ok) return credential;
  return service.connectAuthorizedToken(credential.data, noChannel, {
    muted: false,
    cameraEnabled: callType === 'video',
    renewToken: () => sfuCredentials.fetchDirectToken({ conversationId, callId }),
  });
}
