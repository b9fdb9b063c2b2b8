import { expect, test } from 'vitest';
import { createDialogs } from './dialogs.ts';

test('a dialog opens once for an impatient person, and again for something else', () => {
  const dialogs = createDialogs();
  const load = async () => () => null;
  const isAbout = (communityId: string) => dialogs.open(load, { communityId });
  isAbout('choir');
  const close = isAbout('choir');
  expect(dialogs.getSnapshot()).toHaveLength(1);
  isAbout('sailing');
  expect(dialogs.getSnapshot()).toHaveLength(2);
  close();
  expect(dialogs.getSnapshot()).toMatchObject([{ props: { communityId: 'sailing' } }]);
});
