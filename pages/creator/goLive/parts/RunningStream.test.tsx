import { fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { setBackendClientOverride } from '#core/backend/supabaseClient.ts';
import { createStore } from '#core/state/store.ts';
import { ownStream } from '#live/broadcast/ownStream.ts';
import { preparedBroadcast } from '#live/broadcast/preparedBroadcast.ts';
import { channels } from '#local/backend/modules/communities/communities.ts';
import { community_live_screen_sessions as sessions } from '#local/backend/modules/live/shares.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { provide } from '#shell/kernel/service.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { type VoiceSession, voiceSession } from '#voice/session/voiceSession.ts';
import { idleVoice, type VoiceSessionSnapshot } from '#voice/session/voiceSnapshot.ts';
import { RunningStream } from './RunningStream.tsx';

const world = openSmallWorld();

function show(id: string, roomName: string) {
  setBackendClientOverride(world.ada);
  Object.assign(navigator, { locks: { request: async () => {} } });
  const community_id = small.community;
  const { id: channel_id } = world.db(channels).insert({ community_id, name: 'stage', type: 'voice', position: 9 });
  const stream = { id, community_id, channel_id, livekit_room_name: roomName, title: 'Kettles' };
  world.db(sessions).insert({ ...stream, broadcaster_user_id: smallPeople.ada.id });
  const voice = createStore<VoiceSessionSnapshot>({ ...idleVoice, status: 'connected', roomName });
  const leave = vi.fn(async () => voice.set(idleVoice));
  const stopScreenShare = vi.fn();
  const session = { ...voice, service: { leave, stopScreenShare } } as unknown as VoiceSession;
  const features = [{ name: 'voice', keeps: [preparedBroadcast], provides: [provide(voiceSession, session)] }];
  const { shell } = renderInShell(<RunningStream />, features, smallPeople.ada.id);
  shell.use(ownStream).set(id);
  return { shell, leave, stopScreenShare };
}
const end = async () => fireEvent.click(await screen.findByRole('button', { name: 'End it' }));

test('nobody hears those any more who end the stream that this window sends, also while the backend can’t be reached', async () => {
  const id = crypto.randomUUID();
  const roomName = `live-broadcast:${id}`;
  const { shell, leave } = show(id, roomName);
  shell.use(preparedBroadcast).enter({ id, roomName });
  const letPass = world.trouble.hold('rpc/end_community_live_screen_session');
  await end();
  await vi.waitFor(() => expect(leave).toHaveBeenCalled());
  letPass();
  await expect.poll(() => world.db(sessions).get(id)?.status).toBe('ended');
});

test('whoever ends the stream of a screen that they share in a voice channel shares it no longer', async () => {
  const { leave, stopScreenShare } = show(crypto.randomUUID(), 'community:c:voice:stage');
  await end();
  await vi.waitFor(() => expect(stopScreenShare).toHaveBeenCalled());
  expect(leave).not.toHaveBeenCalled();
});
