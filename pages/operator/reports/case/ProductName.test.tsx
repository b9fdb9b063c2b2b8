import { fireEvent, screen } from '@testing-library/react';
import { useState } from 'react';
import { test, vi } from 'vitest';
import { failure } from '#core/values/serviceResult.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { productMediaReviewService } from '../../review/productMediaReviewService.ts';
import { ProductName } from './ProductName.tsx';

function Looking() {
  const [looks, setLooks] = useState(0);
  return (
    <button type="button" onClick={() => setLooks(looks + 1)}>
      <ProductName key={looks} productId="0c359cb4" known={undefined} />
    </button>
  );
}

test('a name that could not be read is asked for again at the next look', async () => {
  vi.spyOn(productMediaReviewService, 'getProduct')
    .mockResolvedValueOnce(failure('NETWORK'))
    .mockResolvedValueOnce({ ok: true, data: { data: { label: 'Kettle' } } } as never);
  renderInShell(<Looking />);
  fireEvent.click(await screen.findByText('0c359cb4'));
  await screen.findByText('Kettle');
});
