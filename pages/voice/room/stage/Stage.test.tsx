import { act, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { provide } from '#shell/kernel/service.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import * as tiles from '#ui/stage/StageTile.tsx';
import { voiceSession } from '../../session/voiceSession.ts';
import { idleVoice, type VoiceParticipant } from '../../session/voiceSnapshot.ts';
import { Stage } from './Stage.tsx';

const people = Array.from(
  { length: 25 },
  (_, at): VoiceParticipant => ({
    identity: `p${at}`,
    name: `Person ${at}`,
    isLocal: at === 0,
    isSpeaking: false,
    isMicrophoneEnabled: true,
    isCameraEnabled: false,
    connectionQuality: 'good',
  }),
);

const enterRoom = (participants: readonly VoiceParticipant[], stage = <Stage />) => {
  const snapshot = createStore({ ...idleVoice, status: 'connected' as const, participants });
  const session = { ...snapshot, service: undefined, open: vi.fn(), start: () => () => undefined };
  renderInShell(stage, [{ name: 'room', provides: [provide(voiceSession, session)] }]);
  return snapshot;
};

test('a word that somebody says draws that person alone anew', () => {
  const snapshot = enterRoom(people);
  expect(screen.getAllByRole('listitem')).toHaveLength(25);
  const draw = vi.spyOn(tiles, 'StageTile');
  const speaks = { ...people[7]!, isSpeaking: true };
  act(() => snapshot.update(room => ({ ...room, participants: room.participants.with(7, speaks) })));
  expect(draw.mock.calls.map(([{ member }]) => member.userId)).toEqual(['p7']);
});

test('whoever is lost from a call between two keeps their place until they are back', () => {
  const [ada, ben] = people.map(person => ({ ...person }));
  const room = enterRoom([ada!], <Stage expected={[{ userId: ben!.identity, displayName: 'Ben' }]} />);
  screen.getByText('Ben · Joining…');
  act(() => room.update(now => ({ ...now, participants: [ada!, ben!] })));
  expect(screen.queryByText('Ben · Joining…')).toBeNull();
  expect(screen.getAllByRole('listitem')).toHaveLength(2);
});
