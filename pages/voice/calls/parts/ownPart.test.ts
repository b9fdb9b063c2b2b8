import { expect, onTestFinished, test, vi } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { createStore } from '#core/state/store.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { createDirectMessageApi } from '#direct/messages/directMessageApi.ts';
import { friendshipOf, friendships } from '#local/backend/modules/people/relations.ts';
import { dm_call_participants } from '#local/backend/modules/voice/directCalls.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { idleVoice, type VoiceSessionSnapshot } from '../../session/voiceSnapshot.ts';
import { dmCallService } from './dmCallService.ts';
import { createOwnPart } from './ownPart.ts';

const world = openSmallWorld({ signedIn: 'ada' });
const { ada, ben } = smallPeople;

test('the backend hears how far somebody is in their call and what they send, until they have left', async () => {
  world.db(friendships).insert(friendshipOf(ada.id, ben.id));
  const conversationId = dataOf(
    await createDirectMessageApi(sampleBackend(world.ada)).createOrOpenDirectConversation(ben.id),
  );
  const { id, roomName } = dataOf(await dmCallService.startCall(conversationId, ben.id, 'voice'));
  const inRoom = { ...idleVoice, roomName: roomName! };
  const session = createStore<VoiceSessionSnapshot>({ ...inRoom, roomName: 'hall', cameraEnabled: true });
  const part = createOwnPart(
    session,
    () => id,
    () => session.getSnapshot().roomName === roomName,
  );
  onTestFinished(part.start());
  const own = () => world.db(dm_call_participants).find({ call_id: id, user_id: ada.id });

  session.set({ ...session.getSnapshot(), status: 'connected' });
  session.set({ ...inRoom, status: 'connected', cameraEnabled: true });
  // While that is on its way.
  session.set({ ...inRoom, status: 'connected', muted: true });
  await vi.waitFor(() => expect(own()).toMatchObject({ final_status: 'connected', microphone_enabled: false }));
  expect(own()).toMatchObject({ camera_enabled: false, joined_at: expect.any(String) });
  session.set({ ...idleVoice, status: 'disconnected', errorCode: 'VOICE_CONNECTION_FAILED' });
  await vi.waitFor(() => expect(own()).toMatchObject({ final_status: 'disconnected' }));

  await part.leave(id);
  expect(own()).toMatchObject({ final_status: 'left' });
  await dmCallService.finishCall(id, 'canceled');
  await dmCallService.updateParticipant(id, { state: 'connected', microphone: true, camera: false, screen: false });
  expect(own()).toMatchObject({ final_status: 'left' });
});
