import { fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { FollowNewsButton } from './FollowNewsButton.tsx';

const world = openSmallWorld({ signedIn: 'ben' });

const open = (isMember: boolean) =>
  renderInShell(<FollowNewsButton channelId={small.news} isMember={isMember} />, [], smallPeople.ben.id);

test('members follow the news until they say otherwise, which still holds when they come back', async () => {
  const { unmount } = open(true);
  fireEvent.click(await screen.findByRole('button', { name: 'Following' }));
  await screen.findByRole('button', { name: 'Follow' });
  unmount();
  open(true);
  const button = await screen.findByRole<HTMLButtonElement>('button', { name: 'Follow' });
  await expect.poll(() => button.disabled).toBe(false);
  fireEvent.click(button);
  await screen.findByRole('button', { name: 'Following' });
});

test('nobody sees a button that does nothing where news can’t be followed', async () => {
  const mend = world.trouble.refuse('announcement_channel_followers', 404, { code: 'PGRST205' });
  open(true);
  await vi.waitFor(() => expect(screen.queryByRole('button')).toBeNull());
  mend();
});

test('whoever presses it after it couldn’t be read finds out whether they follow', async () => {
  const mend = world.trouble.refuse('announcement_channel_followers', 500);
  open(true);
  const button = screen.getByRole<HTMLButtonElement>('button', { name: 'Follow' });
  await expect.poll(() => button.disabled).toBe(false);
  mend();
  fireEvent.click(button);
  await screen.findByRole('button', { name: 'Following' });
});

test('visitors read that they have to join first', () => {
  open(false);
  const button = screen.getByRole<HTMLButtonElement>('button', { name: 'Follow' });
  expect([button.disabled, button.dataset.tooltip]).toEqual([true, 'Join the community to follow announcements']);
});
