import { fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { setBackendClientOverride } from '#core/backend/supabaseClient.ts';
import { createStore } from '#core/state/store.ts';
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

test('whoever ends the stream that this window sends also leaves its room, where nobody hears them any more', async () => {
  setBackendClientOverride(world.ada);
  Object.assign(navigator, { locks: { request: async () => {} } });
  const id = crypto.randomUUID();
  const community_id = small.community;
  const { id: channel_id } = world.db(channels).insert({ community_id, name: 'stage', type: 'voice', position: 9 });
  const roomName = `live-broadcast:${id}`;
  const stream = { id, community_id, channel_id, livekit_room_name: roomName, title: 'Kettles' };
  world.db(sessions).insert({ ...stream, broadcaster_user_id: smallPeople.ada.id });
  const voice = createStore<VoiceSessionSnapshot>({ ...idleVoice, status: 'connected', roomName });
  const leave = vi.fn(async () => voice.set(idleVoice));
  const session = { ...voice, service: { leave } } as unknown as VoiceSession;
  const features = [{ name: 'voice', keeps: [preparedBroadcast], provides: [provide(voiceSession, session)] }];
  const { shell } = renderInShell(<RunningStream />, features, smallPeople.ada.id);
  shell.use(preparedBroadcast).enter({ id, roomName });

  fireEvent.click(await screen.findByRole('button', { name: 'End it' }));
  await vi.waitFor(() => expect(leave).toHaveBeenCalled());
  expect(world.db(sessions).get(id)?.status).toBe('ended');
});
