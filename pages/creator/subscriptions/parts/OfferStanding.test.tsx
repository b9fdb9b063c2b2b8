import { screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import type { PublisherPricing } from '../subscriptionRecords.ts';
import { OfferStanding } from './OfferStanding.tsx';

test('what is met says so, also far above what is asked, and the rest how far it is', async () => {
  const offer: PublisherPricing = {
    tiers: [],
    status: 'disabled',
    enabled: false,
    eligible: false,
    publisherActive: true,
    graceUntil: null,
    requirements: [
      { key: 'followers', met: true, current: 27, required: 25 },
      { key: 'broadcastSeconds', met: false, current: 9_000, required: 36_000 },
      { key: 'terms', met: false, current: null, required: null },
    ],
  };
  renderInShell(<OfferStanding offer={offer} />);
  await screen.findAllByRole('listitem');
  expect(screen.getAllByRole('listitem').map(row => row.querySelector('small')?.textContent)).toEqual([
    'Done',
    '2.5 of 10',
    'Still open',
  ]);
});
