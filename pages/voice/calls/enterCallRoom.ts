import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { roomSilence } from '../rooms/roomSilence.ts';
import type { VoiceCredential } from '../session/voiceRequests.ts';
import { voiceSession } from '../session/voiceSession.ts';

/** A call belongs to no community: nothing there shows it as a room. */
const noChannel = { communityId: '', channelId: '' };

/**
 * Connects to the room of a call, with the camera on for `video`. Whoever comes with others out of another room is heard and
 * seen there `asBefore`, and whoever had muted themselves in a room stays muted. Nobody calls or answers to hear nothing.
 */
export async function enterCallRoom(
  { use }: Pick<Shell, 'use'>,
  arrival: 'voice' | 'video' | 'asBefore',
  fetchToken: () => Promise<ServiceResult<VoiceCredential>>,
  isWanted: () => boolean,
): Promise<ServiceResult> {
  const session = use(voiceSession);
  const [service, credential] = await Promise.all([session.open(), fetchToken()]);
  if (!credential.ok) return credential;
  // Whoever has given up meanwhile stays in the room where they are.
  if (!isWanted()) return failure('VOICE_ROOM_UNAVAILABLE', 'The person no longer wants to enter this call.');
  const { muted, cameraEnabled } = session.getSnapshot();
  const staysMuted = use(roomSilence).isMutedFor(credential.data.roomName);
  return service.connectAuthorizedToken(credential.data, noChannel, {
    ...(arrival === 'asBefore'
      ? { muted, cameraEnabled }
      : { muted: staysMuted, deafened: false, cameraEnabled: arrival === 'video' }),
    renewToken: fetchToken,
  });
}
