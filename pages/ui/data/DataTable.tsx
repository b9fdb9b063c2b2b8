import { type ReactElement, type ReactNode, useRef } from 'react';
import { Icon } from '#ui/icons/Icon.tsx';
import { moveBetweenStops, useOneTabStop } from '#ui/layout/oneTabStop.ts';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import './DataTable.css';

export interface Sort {
  key: string;
  direction: 'ascending' | 'descending';
}

export interface Column<Row> {
  key: string;
  label: string;
  /** Numbers and times stand at the end. */
  align?: 'end' | undefined;
  /** 3 goes first when room gets scarce, then 2. */
  priority?: 1 | 2 | 3 | undefined;
  sortable?: boolean | undefined;
  render: (row: Row) => ReactNode;
}

interface DataTableProps<Row> {
  label: string;
  /** The first one names the row and takes the room that is left. */
  columns: readonly Column<Row>[];
  rows: readonly Row[];
  selectedId?: string | undefined;
  sort?: Sort | undefined;
  onSort?: ((sort: Sort) => void) | undefined;
  onOpen?: ((row: Row) => void) | undefined;
  /** What a row is called for those who hear it, where its first column alone doesn't say what opens. */
  nameRow?: ((row: Row) => string) | undefined;
  /** Stands in place of the rows: they are loading, or a card says why there are none. */
  state?: 'loading' | ReactElement | undefined;
}

/** Records to compare and open. The rows are one tab stop; the table itself sorts nothing. */
export function DataTable<Row extends { readonly id: string }>({
  label,
  columns,
  rows,
  selectedId,
  sort,
  onSort,
  onOpen,
  nameRow,
  state,
}: DataTableProps<Row>) {
  const body = useRef<HTMLTableSectionElement>(null);
  useOneTabStop(body);

  function head({ key, label, align, priority, sortable }: Column<Row>) {
    const direction = sort?.key === key ? sort.direction : undefined;
    const next = direction === 'ascending' ? 'descending' : 'ascending';
    const arrow = direction && <Icon name={direction === 'ascending' ? 'arrowUp' : 'arrowDown'} size={11} />;
    return (
      <th key={key} data-align={align} data-priority={priority} aria-sort={direction}>
        {sortable ? (
          <button type="button" onClick={() => onSort?.({ key, direction: next })}>
            {label} {arrow}
          </button>
        ) : (
          label
        )}
      </th>
    );
  }

  return (
    <div className="ui-table">
      <table aria-label={label} aria-busy={state === 'loading'}>
        <thead>
          <tr>{columns.map(head)}</tr>
        </thead>
        <tbody ref={body} onKeyDown={moveBetweenStops}>
          {!state &&
            rows.map(row => (
              <tr key={row.id} data-selected={row.id === selectedId}>
                {columns.map(({ key, align, priority, render }, at) => (
                  <td key={key} data-align={align} data-priority={priority}>
                    {at === 0 && onOpen ? (
                      <button
                        type="button"
                        data-arrow-stop
                        aria-label={nameRow?.(row)}
                        aria-current={row.id === selectedId || undefined}
                        onClick={() => onOpen(row)}
                      >
                        {render(row)}
                      </button>
                    ) : (
                      render(row)
                    )}
                  </td>
                ))}
              </tr>
            ))}
        </tbody>
      </table>
      {state === 'loading' ? <Skeleton shape="line" rows={6} /> : state}
    </div>
  );
}
