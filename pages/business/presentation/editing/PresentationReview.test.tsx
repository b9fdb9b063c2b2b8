import { fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { DialogLayer } from '#shell/kernel/DialogLayer.tsx';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { emptyPresentation } from '../presentationContent.ts';
import type { PresentationEditorRead } from '../presentationService.ts';
import { PresentationReview } from './PresentationReview.tsx';

test('whoever publishes one of several approved versions reads which', async () => {
  const revisions = [3, 2, 1].map(version => ({
    revisionId: `${version}`,
    version,
    status: 'approved',
    submittedAt: '2026-12-01T10:00:00Z',
    decisionReason: null,
  }));
  const can = { submit: false, publish: true, unpublish: false };
  const own = { can, revisions, publication: null, draft: { version: 3, content: emptyPresentation } };
  const business = { organizationId: 'kettles', displayName: 'Small Kettles', publicSlug: 'small-kettles' };
  const act = { onSubmit: vi.fn(), onPublish: vi.fn(), onUnpublish: vi.fn() };
  renderInShell(
    <>
      <PresentationReview
        {...act}
        business={business}
        own={own as unknown as PresentationEditorRead}
        isDirty={false}
        hasGone={false}
        work={undefined}
      />
      <DialogLayer />
    </>,
  );
  fireEvent.click(screen.getAllByRole('button', { name: 'Publish' }).at(-1)!);
  expect((await screen.findByRole('alertdialog')).textContent).toContain('Version 1');
});
