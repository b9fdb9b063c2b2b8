/*
 * Renders `CampaignFacts` with a sample campaign and checks that its picture and the address it
 * leads to reach the page.
 */
import { screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { CampaignFacts } from './CampaignFacts.tsx';

test('whoever decides about an ad sees its picture and where it leads', () => {
  const draft = {
    name: 'Singing kettles',
    objective: 'traffic',
    placements: ['feed'],
    budgetMode: 'total',
    budgetMinor: 25_000,
    audience: { country: null, language: null },
    startDate: '2026-05-11',
    endDate: '2026-05-12',
    creative: {
      headline: 'It sings for you',
      body: 'Tea for two.',
      cta: 'visit_site',
      destinationUrl: 'https://kettles.example/one',
      mediaAssetId: null,
      liveSessionId: null,
    },
  } as const;
  const picture = { productId: 'kettle', revisionId: 'first', mediaId: 'side' };
  renderInShell(<CampaignFacts campaign={{ advertiser: 'Small Kettles', draft, picture, stream: null }} />);
  // The address of the image holds the three ids of `picture` in the order product, revision,
  // media. The draft has no `mediaAssetId`, so the image can't come from there.
  expect(document.querySelector('img')?.src).toContain('kettle/first/side');
  screen.getByRole('link', { name: 'https://kettles.example/one' });
});
