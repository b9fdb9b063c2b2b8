import { screen } from '@testing-library/react';
import { test, vi } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import type { ProductMediaUpload } from '../productMediaService.ts';
import { ProductMediaSection } from './ProductMediaSection.tsx';

test('pictures have the numbers of the draft, also while its first ones aren’t listed', async () => {
  const declaration = { mimeType: 'image/png', sizeBytes: 1_024, sha256: '' } as const;
  const listed = ['new', 'third'].map(id => ({ uploadId: id, mediaId: id, declaration }) as ProductMediaUpload);
  const uploads = { state: 'there', data: null, reload: vi.fn(), update: vi.fn() } as const;
  const act = { onAdd: vi.fn(), onBrought: vi.fn(), onMore: vi.fn(), onBusy: vi.fn() };
  const place = { organizationId: 'kettles', productId: 'kettle' };
  const given = { place, uploads, listed, addresses: new Map(), hint: undefined, ...act };
  renderInShell(<ProductMediaSection {...given} assigned={['first', 'second', 'third']} />);
  await screen.findByText(/^Product image 3 ·/);
  screen.getByText(/^Product image 4 ·/);
});
