import { useState } from 'react';
import { Tag } from '#ui/controls/Tag.tsx';
import type { KitSection } from '#ui/kit/kitSection.ts';
import { Stats } from '#ui/lists/Stats.tsx';
import { ErrorStateCard } from '#ui/notices/ErrorStateCard.tsx';
import { type Column, DataTable, type Sort } from './DataTable.tsx';

interface Ticket {
  id: string;
  subject: string;
  category: string;
  status: 'Open' | 'Pending' | 'Resolved' | 'Closed';
  created: string;
}
const tickets: Ticket[] = [
  ['Cannot sign in after changing my phone', 'Account', 'Open', '09:42'],
  ['Invoice shows the old address', 'Billing', 'Open', '09:17'],
  ['Screen share is black on the second monitor', 'Voice & video', 'Pending', '08:55'],
  ['Россия: не приходит код подтверждения', 'Account', 'Resolved', '07:40'],
  ['Fatura için vergi numarası eklemek istiyorum', 'Billing', 'Closed', '07:12'],
].map(([subject, category, status, created], at) => ({ id: `${at}`, subject, category, status, created }) as Ticket);

const tones = { Open: 'ember', Pending: 'warning', Resolved: 'success', Closed: 'neutral' } as const;
const columns: Column<Ticket>[] = [
  { key: 'subject', label: 'Subject', sortable: true, render: ticket => ticket.subject },
  { key: 'category', label: 'Category', priority: 3, render: ticket => ticket.category },
  {
    key: 'status',
    label: 'Status',
    render: ({ status }) => (
      <Tag tone={tones[status]} size="m">
        {status}
      </Tag>
    ),
  },
  {
    key: 'created',
    label: 'Created',
    align: 'end',
    priority: 2,
    sortable: true,
    render: ticket => ticket.created,
  },
];

function Table() {
  const [sort, setSort] = useState<Sort>({ key: 'created', direction: 'descending' });
  const [selectedId, setSelectedId] = useState('2');
  const key = sort.key as 'subject' | 'created';
  const rows = tickets.toSorted((a, b) => a[key].localeCompare(b[key]) * (sort.direction === 'ascending' ? 1 : -1));
  const table = { label: 'Support requests', columns, sort, onSort: setSort };
  return (
    <>
      <Stats
        rows={[
          { label: 'Open', value: 42 },
          { label: 'Pending', value: 17 },
          { label: 'Resolved', value: '1,208' },
          { label: 'Closed', value: '3,951' },
        ]}
      />
      <DataTable {...table} rows={rows} selectedId={selectedId} onOpen={row => setSelectedId(row.id)} />
      <div className="ui-kit-pair">
        <DataTable {...table} rows={[]} state="loading" />
        <DataTable {...table} rows={[]} state={<ErrorStateCard state="empty" title="Nothing to answer" />} />
      </div>
    </>
  );
}

export const section: KitSection = { title: 'Table', order: 610, wide: true, Sample: Table };
