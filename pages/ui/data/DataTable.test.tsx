import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { type Column, DataTable, type Sort } from './DataTable.tsx';

const rows = ['Ada', 'Berta', 'Cleo'].map(name => ({ id: name, name }));
const columns: Column<(typeof rows)[number]>[] = [
  { key: 'name', label: 'Name', sortable: true, render: row => row.name },
  { key: 'length', label: 'Length', sortable: true, render: row => row.name.length },
];

test('asks for the other direction, and for rising values in a new column', () => {
  const onSort = vi.fn();
  const sort: Sort = { key: 'name', direction: 'ascending' };
  render(<DataTable label="People" columns={columns} rows={rows} sort={sort} onSort={onSort} />);
  expect(screen.getByRole('columnheader', { name: 'Name' }).ariaSort).toBe('ascending');
  fireEvent.click(screen.getByRole('button', { name: 'Name' }));
  fireEvent.click(screen.getByRole('button', { name: 'Length' }));
  expect(onSort.mock.calls.flat()).toEqual([
    { key: 'name', direction: 'descending' },
    { key: 'length', direction: 'ascending' },
  ]);
});

test('the keys move between rows, and a row opens', () => {
  const onOpen = vi.fn();
  render(<DataTable label="People" columns={columns} rows={rows} selectedId="Berta" onOpen={onOpen} />);
  expect(screen.getByRole('button', { name: 'Berta' }).tabIndex).toBe(0);
  expect(screen.getByRole('button', { name: 'Ada' }).tabIndex).toBe(-1);
  screen.getByRole('button', { name: 'Berta' }).focus();
  fireEvent.keyDown(document.activeElement!, { key: 'ArrowDown' });
  fireEvent.click(document.activeElement!);
  expect(onOpen).toHaveBeenCalledWith(rows[2]);
});
