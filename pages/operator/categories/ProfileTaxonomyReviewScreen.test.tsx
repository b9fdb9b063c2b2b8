/*
 * Plays through a race between two operators: the queue still lists a revision that has already
 * been rejected. Both service calls are replaced, the row is opened by a click, and the reason of
 * the other decision must appear without a button to approve.
 */
import { fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { categoryReviewService } from './categoryReviewService.ts';
import { ProfileTaxonomyReviewScreen } from './ProfileTaxonomyReviewScreen.tsx';

test('whoever opens categories that somebody else has decided about meanwhile reads why', async () => {
  // Half a minute ahead, so that the answers do not run out while the test is running.
  const until = Date.now() + 30_000;
  const [organizationId, revisionId] = [crypto.randomUUID(), crypto.randomUUID()];
  const [businessDisplayName, version, submittedAt] = ['Workshop', '1', new Date().toISOString()];
  const digests = { snapshotHash: 'a'.repeat(64), sourceDraftDigest: 'b'.repeat(64), sourceDraftVersion: '4' };
  const revision = {
    ...digests,
    revisionId,
    version,
    submittedAt,
    status: 'rejected',
    decisionReason: 'No cups',
  } as const;
  // Repeats the ids, version and hash of the revision, so that row and review describe the same
  // submission.
  const row = {
    organizationId,
    revisionId,
    businessDisplayName,
    version,
    sourceDraftVersion: '4',
    submittedAt,
    snapshotHash: digests.snapshotHash,
  };
  const list = { kind: 'profile_taxonomy_review_queue', items: [row], total: '1' } as const;
  const seen = {
    kind: 'profile_taxonomy_review_context',
    organizationId,
    businessDisplayName,
    revision,
    snapshot: { ...digests, organizationId, categories: [] },
    sourceDraftMatches: true,
    referencedProducts: [],
    contextDigest: 'c'.repeat(64),
    canReview: false,
  } as const;
  // Both replacements must be in place before rendering, as the screen asks for the queue on its
  // own.
  vi.spyOn(categoryReviewService, 'listQueue').mockResolvedValue({ ok: true, data: { data: list, until } });
  vi.spyOn(categoryReviewService, 'getContext').mockResolvedValue({ ok: true, data: { data: seen, until } });
  renderInShell(<ProfileTaxonomyReviewScreen />);
  fireEvent.click(await screen.findByRole('button', { name: 'Workshop' }));
  // Waiting for the reason first gives the next line its meaning: queryByRole does not wait, and
  // would find no button before the review has loaded either.
  await screen.findByText('No cups');
  expect(screen.queryByRole('button', { name: 'Approve' })).toBeNull();
});
