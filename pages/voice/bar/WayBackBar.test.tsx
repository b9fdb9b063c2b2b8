/*
 * Presses the offer to go back in its two forms. The first test supplies the last room directly
 * and follows a guest into a meeting. The second lets the last room be read from localStorage and
 * checks what the voice service is asked to join.
 */
import { act, fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { communityStore } from '#communities/joined/communityStore.ts';
import { sampleChannel, sampleCommunity } from '#communities/rules/sampleCommunity.ts';
import { createStore } from '#core/state/store.ts';
import { provide } from '#shell/kernel/service.ts';
import { meetingEntrance } from '#shell/navigation/navigationServices.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { standIn } from '#shell/start/standIn.ts';
import { type LastRoom, lastRoom } from '../rooms/lastRoom.ts';
import { voiceSession } from '../session/voiceSession.ts';
import { idleVoice } from '../session/voiceSnapshot.ts';
import { WayBackBar } from './WayBackBar.tsx';

test('a guest is led back into the meeting, once it is known that they belong to no community there', () => {
  // Names a community that isn't the person's own, and carries the meeting with it, as there is no
  // channel to find it by.
  const last = createStore<LastRoom | null>({
    communityId: 'elsewhere',
    channelId: '',
    isMeeting: true,
    meeting: { roomId: 'weekly', title: 'Weekly' },
  });
  // A store of its own, so the test decides when the list of communities is known.
  const listStatus = createStore('loading');
  const enter = vi.fn();
  renderInShell(<WayBackBar />, [
    {
      name: 'meeting',
      provides: [
        provide(meetingEntrance, { enter }),
        standIn(lastRoom, { ...last, dismiss: () => last.set(null) }),
        standIn(communityStore, { ...createStore([sampleCommunity()]), listStatus }),
      ],
    },
  ]);
  // While the list loads, the person could still turn out to be a member, so nothing is offered
  // yet.
  expect(screen.queryByRole('button', { name: /Weekly/ })).toBeNull();
  act(() => listStatus.set('ready'));
  fireEvent.click(screen.getByRole('button', { name: /Weekly/ }));
  expect(enter).toHaveBeenCalledWith({ type: 'meeting', communityId: 'elsewhere', roomId: 'weekly' });
  // Entering also dismisses the offer, which sets the last room to null here.
  expect(screen.queryByRole('button', { name: /Weekly/ })).toBeNull();
});

test('who had switched off the sound of a room is led back into it like that', async () => {
  const place = { communityId: 'sky', channelId: 'hall' };
  // The time is the present one, so the room counts as just left.
  localStorage.setItem('zuvan.voice.last-room.v1', JSON.stringify({ owner: 'linus', since: Date.now(), ...place }));
  // The silence stands under a key of its own that ends with the owner. It has to be the same
  // owner as in the last room.
  localStorage.setItem('zuvan.voice.silence.v1:linus', JSON.stringify({ deafened: true }));
  const channels = [sampleChannel('hall', { type: 'voice' })];
  const sky = sampleCommunity({ categories: [{ id: 'talk', name: 'Talk', position: 0, channels }] });
  const join = vi.fn();
  // `open` answers with a promise, so `join` is called some time after the click.
  const session = { ...createStore(idleVoice), open: async () => ({ join }) };
  renderInShell(<WayBackBar />, [
    {
      name: 'voice',
      provides: [
        standIn(voiceSession, session),
        standIn(communityStore, { ...createStore([sky]), listStatus: createStore('ready'), find: () => undefined }),
      ],
    },
  ]);
  fireEvent.click(screen.getByRole('button', { name: /hall/ }));
  // Waits for the call and compares just the place and the silence. Other fields of the request
  // may change freely.
  await vi.waitFor(() => expect(join.mock.lastCall?.[0]).toMatchObject({ ...place, deafened: true }));
});
