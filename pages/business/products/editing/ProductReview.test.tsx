import { screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import type { ProductOwnerWorkspace } from '../productOwnerWorkspace.ts';
import { ProductReview } from './ProductReview.tsx';

const published = {
  organizationId: 'kettles',
  productId: 'kettle',
  membershipRole: 'organization_owner',
  draft: { version: '2', fields: { slug: 'kettle' } },
  latestRevision: { revisionId: 'first', draftVersion: '2', state: 'published', publicReason: null },
  publication: { revisionId: 'first', state: 'published' },
} as unknown as ProductOwnerWorkspace;

test.each([
  [null, /^Only your team sees this/],
  ['small-kettles', 'View product'],
])('of a published product on the page "%s" its business reads who sees it', async (businessSlug, words) => {
  const act = { onSubmit: vi.fn(), onPublish: vi.fn() };
  renderInShell(
    <ProductReview product={published} businessSlug={businessSlug} isDirty={false} work={undefined} {...act} />,
  );
  await screen.findByText(words);
  expect(screen.queryAllByText(/^Only your team sees this|^View product$/)).toHaveLength(1);
});
