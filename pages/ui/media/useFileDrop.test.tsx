import { createEvent, fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { useFileDrop } from './useFileDrop.ts';

function Composer({ onDrop }: { onDrop: (files: FileList) => void }) {
  const { isOver, target } = useFileDrop(onDrop);
  return <p {...target}>{isOver ? 'Drop it' : 'Write'}</p>;
}

test('what is dropped beside the composer in its pane is attached, and what is dropped elsewhere opens nowhere', () => {
  const onDrop = vi.fn();
  render(
    <>
      <main data-file-drop>
        <article>Hello</article>
        <Composer onDrop={onDrop} />
      </main>
      <aside>Members</aside>
    </>,
  );
  const dataTransfer = { types: ['Files'], files: [new File([], 'lake.png')] };
  const said = screen.getByText('Hello');
  fireEvent.dragOver(said, { dataTransfer });
  screen.getByText('Drop it');
  fireEvent.drop(said, { dataTransfer });
  screen.getByText('Write');
  expect(onDrop).toHaveBeenCalledExactlyOnceWith(dataTransfer.files);

  const beside = createEvent.drop(screen.getByText('Members'), { dataTransfer });
  fireEvent(screen.getByText('Members'), beside);
  expect(beside.defaultPrevented).toBe(true);
  expect(onDrop).toHaveBeenCalledOnce();
});
