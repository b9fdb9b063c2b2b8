import { fireEvent, screen, within } from '@testing-library/react';
import { beforeAll, expect, test } from 'vitest';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { CustomEmojiAdminPanel } from './CustomEmojiAdminPanel.tsx';

const world = openSmallWorld({ signedIn: 'ada' });
beforeAll(async () => {
  const row = { community_id: small.community, name: 'party_parrot', image_url: 'parrot.png' };
  await world.ada.from('community_emojis').insert({ ...row, created_by: smallPeople.ada.id });
});

const open = (canManage: boolean) =>
  renderInShell(
    <CustomEmojiAdminPanel communityId={small.community} currentUserId={smallPeople.ada.id} canManage={canManage} />,
  );
const press = async (name: string) => fireEvent.click(await screen.findByRole('button', { name }));
const counts = () => screen.getByRole('group', { name: 'Emoji overview' }).textContent;

test('whoever may only look sees the emojis and changes nothing', async () => {
  open(false);
  await screen.findByText(':party_parrot:');
  expect(screen.getAllByRole('button').filter(button => !(button as HTMLButtonElement).disabled)).toEqual([]);
});

test('switches an emoji off, and deletes it only once that has worked', async () => {
  open(true);
  await press('Switch off');
  await screen.findByText('Emoji switched off.');
  expect(counts()).toBe('Active0Disabled1Total1');

  const mend = world.trouble.refuse('PATCH /rest/v1/community_emojis', 500);
  await press('Delete :party_parrot:');
  await press('Delete emoji');
  await within(screen.getByRole('alertdialog')).findByText('Could not delete custom emoji.');
  mend();
  await press('Delete emoji');
  await screen.findByText('No emojis yet');
  expect(screen.queryByRole('alertdialog')).toBeNull();
});

test('emojis that couldn’t be read aren’t called missing', async () => {
  const mend = world.trouble.refuse('community_emojis', 500);
  open(true);
  const retry = await screen.findByRole('button', { name: 'Retry' });
  expect(screen.queryByText('No emojis yet')).toBeNull();
  mend();
  fireEvent.click(retry);
  await screen.findByText('No emojis yet');
});
