import { act, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { groupConversations } from '#direct/groups/groupConversations.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { standIn } from '#shell/start/standIn.ts';
import { ToastRegion } from '#ui/layers/ToastRegion.tsx';
import { directCalls } from '../calls/directCalls.ts';
import { groupCalls } from '../calls/groupCalls.ts';
import { voiceSession } from '../session/voiceSession.ts';
import { idleVoice } from '../session/voiceSnapshot.ts';
import { CallStage } from './CallStage.tsx';

const groupWith = (...names: string[]) => {
  const people = names.map(name => ({ id: name, name }));
  return { groups: [{ id: 'walks', activeCall: { id: 'call', people, ringing: [] }, memberPreview: [] }] };
};

test('whoever stays in a group’s call reads who has left it, and that nobody else is there', async () => {
  const groups = createStore(groupWith('Ida', 'Tom', 'Mia'));
  const participants = [{ identity: 'Ida', name: 'Ida', isLocal: true }];
  const provides = [
    standIn(groupConversations, groups),
    standIn(directCalls, createStore({ active: null })),
    standIn(voiceSession, createStore({ ...idleVoice, status: 'connected', participants })),
  ];
  const view = (
    <>
      <CallStage />
      <ToastRegion />
    </>
  );
  const { shell } = renderInShell(view, [{ name: 'calls', provides }], 'Ida');
  const stop = shell.use(groupCalls).start(() => ({ id: 'Ida', name: 'Ida' }));
  act(() => groups.set(groupWith('Ida', 'Mia')));
  await screen.findByText('Tom left the call');
  expect(screen.queryByText('Nobody else is here')).toBeNull();
  act(() => groups.set(groupWith('Ida')));
  await screen.findByText('Mia left the call');
  screen.getByText('Nobody else is here');
  screen.getByRole('button', { name: 'End call' });
  stop();
});
