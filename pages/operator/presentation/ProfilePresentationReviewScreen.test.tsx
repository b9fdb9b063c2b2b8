import { fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { ProfilePresentationReviewScreen } from './ProfilePresentationReviewScreen.tsx';
import { type PresentationReviewContext, presentationReviewService } from './presentationReviewService.ts';

const until = Date.now() + 30_000;
const seen: Omit<PresentationReviewContext, 'status'> = {
  organizationId: crypto.randomUUID(),
  revisionId: crypto.randomUUID(),
  snapshotHash: 'a'.repeat(64),
  organizationLabel: 'Workshop',
  version: 1,
  submittedAt: new Date().toISOString(),
  canReview: false,
  contextDigest: 'b'.repeat(64),
  content: { cover: null, slides: [], scenes: [] },
  referencedProducts: [],
};

test.each([
  ['submitted', /^A product in it is no longer public/],
  ['approved', /^This record changed/],
] as const)('whoever can’t decide about a showcase that is %s learns why', async (status, reason) => {
  const list = { ok: true, data: { data: { items: [seen], total: 1 }, until } } as const;
  vi.spyOn(presentationReviewService, 'listQueue').mockResolvedValue(list);
  vi.spyOn(presentationReviewService, 'getContext').mockResolvedValue({
    ok: true,
    data: { data: { ...seen, status }, until },
  });
  renderInShell(<ProfilePresentationReviewScreen />);
  fireEvent.click(await screen.findByRole('button', { name: 'Workshop' }));
  await screen.findByText(reason);
  expect(screen.queryByRole('button', { name: 'Approve' })).toBeNull();
});
