import { screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import type { CategoryStanding } from '../categoryPublishingService.ts';
import { TaxonomyPublicationPanel } from './TaxonomyPublicationPanel.tsx';
import type { TaxonomyPublicationView } from './useTaxonomyPublication.ts';

const organizationId = crypto.randomUUID();
const digest = 'a'.repeat(64);

function show(sourceDraftVersion: string) {
  const submitted = { revisionId: crypto.randomUUID(), snapshotHash: digest, version: '1', decisionReason: null };
  const standing: CategoryStanding = {
    kind: 'profile_taxonomy_editor',
    organizationId,
    publication: null,
    can: { submit: true, publish: true },
    draft: { organizationId, sourceDraftVersion, sourceDraftDigest: digest, categories: [] },
    revisions: [
      {
        ...submitted,
        sourceDraftVersion: '1',
        sourceDraftDigest: digest,
        status: 'submitted',
        submittedAt: '2026-05-11T09:00:00Z',
      },
    ],
  };
  const loaded = { state: 'there', data: { data: standing, until: 0 }, reload: vi.fn(), update: vi.fn() } as const;
  const publishing = { loaded, isBusy: false, submit: vi.fn(), publish: vi.fn() } as TaxonomyPublicationView;
  const business = { organizationId, displayName: 'Small Kettles', publicSlug: null };
  renderInShell(<TaxonomyPublicationPanel business={business} publishing={publishing} />);
}
const latest = async () => (await screen.findByText('Latest review')).nextElementSibling!.textContent;

test.each([
  ['1', 'In review'],
  ['2', 'Changes not submitted yet'],
])('draft %s of categories that were submitted once reads “%s”', async (version, text) => {
  show(version);
  expect(await latest()).toBe(text);
});
