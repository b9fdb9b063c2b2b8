/*
 * Renders the campaign desk with a faked `reviewLanes.list` and goes through it as an operator
 * would. One test covers an ad of which just the text has come, the other a row that changes while
 * it is open.
 */
import { fireEvent, screen, within } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { reviewLanes } from '../reviewLanes.ts';
import { CampaignsDesk } from './ReviewLanePanel.tsx';

const row = {
  id: crypto.randomUUID(),
  title: 'Kettles',
  status: 'submitted',
  updatedAt: new Date().toISOString(),
  detail: 'It sings for you',
  campaign: null,
} as const;

/**
 * Calling this again replaces the answer, so that the next load brings another state of the row.
 */
function listCampaigns(campaign: object) {
  const lane = { ok: true, data: { data: [campaign], until: Date.now() + 30_000 } } as const;
  vi.spyOn(reviewLanes, 'list').mockResolvedValue(lane as never);
}

test('whoever has only the words of an ad reads that before they approve it', async () => {
  listCampaigns(row);
  renderInShell(<CampaignsDesk />);
  fireEvent.click(await screen.findByRole('button', { name: 'Kettles' }));
  const pane = within(await screen.findByRole('complementary', { name: 'Kettles' }));
  pane.getByText('It sings for you');
  const warning = /can’t be shown here/;
  pane.getByText(warning);
  fireEvent.click(pane.getByRole('button', { name: 'Approve' }));
  // The warning comes a second time in the dialog, through the hint that `hintAt` gives to
  // `approved`.
  expect((await screen.findByRole('dialog')).textContent).toMatch(warning);
});

test('nobody approves an ad that its business has exchanged under their eyes', async () => {
  listCampaigns(row);
  renderInShell(<CampaignsDesk />);
  fireEvent.click(await screen.findByRole('button', { name: 'Kettles' }));
  await screen.findByRole('button', { name: 'Approve' });
  // The id stays the same and `updatedAt` is a second later, which the pane gets as a new
  // `version`.
  listCampaigns({ ...row, detail: 'Win a kettle', updatedAt: new Date(Date.now() + 1_000).toISOString() });
  fireEvent.click(screen.getByRole('button', { name: 'Refresh access' }));
  await screen.findByText('Win a kettle');
  expect(screen.queryByRole('button', { name: 'Approve' })).toBeNull();
  fireEvent.click(screen.getByRole('button', { name: 'Continue' }));
  screen.getByRole('button', { name: 'Approve' });
});
