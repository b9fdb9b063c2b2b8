import { expect, test } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { createShell } from '#shell/start/createShell.ts';
import { standIn } from '#shell/start/standIn.ts';
import { ownCall } from '#voice/calls/ownCall.ts';
import { ownStream } from '../../broadcast/ownStream.ts';
import { leaveOtherRoom } from './leaveOtherRoom.ts';

const [ida, tom, mia] = ['Ida', 'Tom', 'Mia'].map(name => ({ id: name, name }));

test.each([
  ['those who are there', [ida, tom], 'You’re in a call with Tom'],
  ['the group, once the others have left', [ida], 'You’re in a call with Tom and Mia'],
])('whoever is in a group’s call is asked whether to leave %s', async (_, people, title) => {
  const call = { isInRoom: true, group: { memberPreview: [tom, mia], activeCall: { people } } };
  const provides = [standIn(ownCall, createStore(call))];
  const shell = createShell({ features: [{ name: 'call', provides }], userId: 'Ida', report: () => {} });
  void leaveOtherRoom(shell);
  await expect.poll(() => shell.dialogs.getSnapshot()).toMatchObject([{ props: { question: { title } } }]);
});

test('whoever is live is told that this ends their own stream', async () => {
  const provides = [standIn(ownCall, createStore({ isInRoom: false }))];
  const shell = createShell({ features: [{ name: 'call', provides }], userId: 'Ida', report: () => {} });
  shell.use(ownStream).set('stream');
  void leaveOtherRoom(shell);
  const body = expect.stringMatching(/^Your own stream ends/);
  await expect.poll(() => shell.dialogs.getSnapshot()).toMatchObject([{ props: { question: { body } } }]);
});
