import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { VoiceCredential } from '../session/voiceRequests.ts';
import type { VoiceSession } from '../session/voiceSession.ts';

/** A call belongs to no community: nothing there shows it as a room. */
const noChannel = { communityId: '', channelId: '' };

/**
 * Connects to the room of a call, with the camera on where people want to see each other. Whoever comes with others out of
 * another room is heard and seen there as they were.
 */
export async function enterCallRoom(
  session: VoiceSession,
  callType: 'voice' | 'video',
  fetchToken: () => Promise<ServiceResult<VoiceCredential>>,
  comesAlong = false,
): Promise<ServiceResult> {
  const [service, credential] = await Promise.all([session.open(), fetchToken()]);
  if (!credential.ok) return credential;
  const { muted, cameraEnabled } = session.getSnapshot();
  return service.connectAuthorizedToken(credential.data, noChannel, {
    ...(comesAlong ? { muted, cameraEnabled } : { muted: false, cameraEnabled: callType === 'video' }),
    renewToken: fetchToken,
  });
}
