/*
 * Plays through what the bar shows and does while somebody is in a room. Each test enters the same
 * room with `enterRoom`, which replaces the voice session by a store, and then changes that store
 * through the function it gets back. Pictures, texts, a toast and the focus are read from the
 * document.
 */
import { act, fireEvent, screen } from '@testing-library/react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { controlNetwork } from '#core/network/controlNetwork.ts';
import { createStore } from '#core/state/store.ts';
import { provide } from '#shell/kernel/service.ts';
import { add } from '#shell/kernel/slot.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import * as toasts from '#ui/layers/ToastRegion.tsx';
import { roomMarks } from '../rooms/roomMarks.ts';
import { voiceSession } from '../session/voiceSession.ts';
import {
  idleVoice,
  type VoiceMediaTrack,
  type VoiceParticipant,
  type VoiceSessionSnapshot,
} from '../session/voiceSnapshot.ts';
import { VoiceConnectionBar } from './VoiceConnectionBar.tsx';

/**
 * Ben is the person at the device, everybody else is remote. That matters because the bar passes
 * over the person's own pictures and voice.
 */
const createPerson = (name: string): VoiceParticipant => ({
  identity: name,
  name,
  isLocal: name === 'Ben',
  isSpeaking: false,
  isMicrophoneEnabled: true,
  isCameraEnabled: false,
  connectionQuality: 'good',
});
const [ben, ada, cem] = [createPerson('Ben'), createPerson('Ada'), createPerson('Cem')];
/**
 * The identity ties the track to its participant. The stream is an empty object, since no picture
 * has to play here.
 */
const createPicture = ({ identity, name, isLocal }: VoiceParticipant): VoiceMediaTrack => ({
  id: identity,
  participantIdentity: identity,
  participantName: name,
  isLocal,
  stream: {} as MediaStream,
});

/**
 * Returns a function that lays a partial change over the current snapshot, so what was changed
 * earlier in a test still holds.
 */
function enterRoom(compact = false) {
  const snapshot = createStore<VoiceSessionSnapshot>({
    ...idleVoice,
    status: 'connected',
    participants: [ben, ada, cem],
    roomContext: { communityId: 'c', communityName: 'Small world', channelId: 'hall', channelName: 'hall' },
  });
  const service = {
    // The bar uses what this returns as the cleanup of an effect, so it has to be a function that
    // returns a function.
    receiveScreen: () => () => undefined,
    setVideoSubscriptionPlan: vi.fn(),
    refreshAuthorization: async () => {},
  } as never;
  const session = { ...snapshot, service, open: vi.fn(), start: () => () => undefined };
  // Loaded asynchronously like a real mark, and just a component that renders a text.
  const mark = { name: 'sample', load: async () => () => 'Being recorded' };
  const room = { name: 'room', provides: [provide(voiceSession, session)], adds: [add(roomMarks, 1, mark)] };
  renderInShell(<VoiceConnectionBar compact={compact} />, [room]);
  return (change: Partial<VoiceSessionSnapshot>) => act(() => snapshot.update(room => ({ ...room, ...change })));
}

test('who looks at something else sees the shared screen, else whoever is filmed, else whoever talks', () => {
  const change = enterRoom();
  // The pictures are the buttons with a dot in their name. The button of the room has a dot in its
  // text, too, but its aria-label takes the place of that text.
  const listPictures = () => screen.queryAllByRole('button', { name: /·/ }).map(picture => picture.ariaLabel);
  // With nobody filmed and no screen shared there is no picture, just the face of the one who
  // talks.
  change({ participants: [ben, ada, { ...cem, isSpeaking: true }] });
  screen.getByRole('img', { name: 'Cem' });
  expect(listPictures()).toEqual([]);
  change({ watchers: [createPerson('Mia')] });
  screen.getByText('1 watching');
  // Both are needed: the enabled camera chooses Ada, and the track gives her picture.
  change({ participants: [ben, { ...ada, isCameraEnabled: true }, cem], cameraTracks: [createPicture(ada)] });
  expect(listPictures()).toEqual(['Ada · Camera']);
  // Ben's screen is last in the list but his own, so Cem's is shown. It also wins over Ada's
  // camera, which is still on.
  change({ screenShares: [createPicture(cem), createPicture(ben)] });
  expect(listPictures()).toEqual(['Cem · Sharing']);
});

test('what everybody in the room has to know stands in the compact sidebar, too', async () => {
  enterRoom(true);
  // The mark loads on its own time, so the test has to wait for it.
  await screen.findByText('Being recorded');
});

test('whoever has lost the network reads it at once, before the media server misses them', () => {
  const become = controlNetwork();
  enterRoom();
  screen.getByText('Voice connected · Small world');
  // The snapshot still says connected. Only the network has changed.
  become({ state: 'offline' });
  screen.getByText('Reconnecting…');
  expect(screen.queryByText(/connected/)).toBeNull();
});

test('whoever may only listen reads why, when they press the microphone', async () => {
  const tell = vi.spyOn(toasts, 'pushToast');
  // The microphone is then marked as disabled by `aria-disabled` but still takes the click, or
  // nobody would learn the reason.
  enterRoom()({ muted: true, canSpeak: false });
  fireEvent.click(screen.getByRole('button', { name: 'Unmute microphone' }));
  const reason = 'Your role does not allow microphone use in this room.';
  await vi.waitFor(() => expect(tell).toHaveBeenCalledWith(reason));
});

test('whoever leaves their room by its bar goes on in the page', () => {
  const change = enterRoom();
  const page = document.body.appendChild(document.createElement('div'));
  // The bar looks for the page by this id, and without a tabIndex a div couldn't take the focus.
  Object.assign(page, { id: 'zuvan-main-content', tabIndex: -1 });
  // It was added to the body by hand, so it has to be removed by hand.
  onTestFinished(() => page.remove());
  screen.getByRole('button', { name: 'Leave voice room' }).focus();
  // Without a room the bar renders nothing, and the focused button goes with it.
  change({ status: 'idle', roomContext: null });
  expect(document.activeElement).toBe(page);
});
