import { fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { createEditorState } from '../editing/editedProduct.ts';
import { addPicture, seedStructuredDetails } from '../seedStructuredDetails.ts';
import { PicturesPart } from './PicturesPart.tsx';

test('a picture that was taken out comes back with its words, and there is still one that stands for the product', async () => {
  const [front, back] = [crypto.randomUUID(), crypto.randomUUID()];
  const empty = seedStructuredDetails(createEditorState().base.core);
  const { mediaAssignments: saved } = addPicture(addPicture(empty, front, 'Front'), back, 'Back');
  const details = addPicture(empty, back);
  const onChange = vi.fn();
  renderInShell(
    <PicturesPart
      details={details}
      choices={{ variants: [], media: [], sources: [], attributes: [] }}
      saved={saved}
      onChange={onChange}
      addresses={new Map()}
      faultIn={() => undefined}
    />,
  );
  fireEvent.click(await screen.findByRole('button', { name: 'Restore saved assignment: Front' }));
  expect(onChange.mock.lastCall?.[0].mediaAssignments).toMatchObject([
    { mediaId: back, isPrimary: true },
    { mediaId: front, altText: 'Front', isPrimary: false },
  ]);
});
