import { fireEvent, render, screen } from '@testing-library/react';
import { Profiler } from 'react';
import { expect, test } from 'vitest';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { ListHeading } from './ListHeading.tsx';
import { ListRow } from './ListRow.tsx';
import { VirtualList } from './VirtualList.tsx';

const items = Array.from({ length: 5000 }, (_, at) => ({ id: `${at}` }));
const draw = ({ id }: { id: string }) =>
  id === '1' ? <ListHeading title="A heading" /> : <ListRow title={`Row ${id}`} onClick={() => {}} />;

const List = ({ keepId }: { keepId?: string }) => (
  <ScrollArea>
    <VirtualList items={items} estimate={40} label="Rows" keepId={keepId}>
      {draw}
    </VirtualList>
  </ScrollArea>
);

test('the keys go through rows that do not exist yet, and pass over headings', () => {
  render(<List />);
  screen.getByRole('button', { name: 'Row 0' }).focus();
  const after = ['ArrowDown', 'ArrowUp', 'End', 'ArrowUp', 'Home'].map(key => {
    fireEvent.keyDown(document.activeElement!, { key });
    return document.activeElement!.textContent;
  });
  expect(after).toEqual(['Row 2', 'Row 0', 'Row 4999', 'Row 4998', 'Row 0']);
});

test('only the rows near the view exist, and the one to keep', () => {
  render(<List keepId="3000" />);
  expect(screen.getByRole('button', { name: 'Row 3000' })).toBeTruthy();
  expect(screen.getAllByRole('button').length).toBeLessThan(100);
});

test('the first picture waits only for the costly rows in view, and the others follow by themselves', () => {
  const counts: number[] = [];
  render(
    <Profiler id="rows" onRender={() => counts.push(document.querySelectorAll('.ui-virtual-row').length)}>
      <ScrollArea>
        <VirtualList items={items} estimate={320} least={6} label="Rows">
          {draw}
        </VirtualList>
      </ScrollArea>
    </Profiler>,
  );
  expect([counts[0], counts.at(-1)]).toEqual([2, 6]);
});

test('the keys lead on from the buttons in a row, and leave its fields alone', () => {
  render(
    <ScrollArea>
      <VirtualList items={items} estimate={40} label="Rows">
        {({ id }) => (
          <article data-arrow-stop aria-label={id}>
            <button type="button">React {id}</button>
            <a href="https://corvela.test">Read {id}</a>
            <input aria-label={`Edit ${id}`} />
          </article>
        )}
      </VirtualList>
    </ScrollArea>,
  );
  const press = (control: HTMLElement, key = 'ArrowUp') => {
    control.focus();
    fireEvent.keyDown(control, { key });
    return document.activeElement?.getAttribute('aria-label');
  };
  expect(press(screen.getByRole('button', { name: 'React 2' }))).toBe('1');
  expect(press(screen.getByRole('link', { name: 'Read 2' }))).toBe('1');
  expect(press(screen.getByLabelText('Edit 2'))).toBe('Edit 2');
  expect(press(screen.getByRole('button', { name: 'React 2' }), 'End')).toBe('4999');
});
