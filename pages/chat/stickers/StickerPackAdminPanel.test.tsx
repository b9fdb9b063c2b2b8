import { fireEvent, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { StickerPackAdminPanel } from './StickerPackAdminPanel.tsx';

const world = openSmallWorld({ signedIn: 'ada' });
const open = () =>
  renderInShell(<StickerPackAdminPanel communityId={small.community} currentUserId={smallPeople.ada.id} canManage />);

test('a new pack is the one that stickers go into; a name that is taken stays in its field', async () => {
  open();
  await screen.findByText('No sticker packs yet');
  const field = screen.getByRole<HTMLInputElement>('textbox', { name: 'Pack name' });
  const create = () => {
    fireEvent.change(field, { target: { value: 'Team moments' } });
    fireEvent.click(screen.getByRole('button', { name: 'Create pack' }));
  };
  create();
  await screen.findByText('Pack created.');
  expect([field.value, screen.getByRole('combobox', { name: 'Pack' }).textContent]).toEqual(['', 'team_moments']);
  create();
  await screen.findByText('Pack names must be unique in this community.');
  expect(field.value).toBe('Team moments');
  fireEvent.click(screen.getByRole('button', { name: 'Switch off' }));
  await screen.findByText('Pack switched off.');
  expect(screen.getByRole('group', { name: 'Sticker overview' }).textContent).toBe('Active packs0Disabled1Stickers0');
});

test('packs that couldn’t be read aren’t called missing', async () => {
  const mend = world.trouble.refuse('community_sticker_packs', 500);
  open();
  const retry = await screen.findByRole('button', { name: 'Retry' });
  expect(screen.queryByText('No sticker packs yet')).toBeNull();
  mend();
  fireEvent.click(retry);
  await screen.findByRole('button', { name: 'Switch on' });
});
