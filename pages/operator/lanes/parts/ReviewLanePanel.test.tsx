import { fireEvent, screen, within } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { reviewLanes } from '../reviewLanes.ts';
import { CampaignsDesk } from './ReviewLanePanel.tsx';

test('whoever has only the words of an ad reads that before they approve it', async () => {
  const row = {
    id: crypto.randomUUID(),
    title: 'Kettles',
    status: 'submitted',
    updatedAt: new Date().toISOString(),
    detail: 'It sings for you',
    campaign: null,
  } as const;
  const lane = { ok: true, data: { data: [row], until: Date.now() + 30_000 } } as const;
  vi.spyOn(reviewLanes, 'list').mockResolvedValue(lane as never);
  renderInShell(<CampaignsDesk />);
  fireEvent.click(await screen.findByRole('button', { name: 'Kettles' }));
  const pane = within(await screen.findByRole('complementary', { name: 'Kettles' }));
  pane.getByText('It sings for you');
  const warning = /can’t be shown here/;
  pane.getByText(warning);
  fireEvent.click(pane.getByRole('button', { name: 'Approve' }));
  expect((await screen.findByRole('dialog')).textContent).toMatch(warning);
});
