import type { CreatorGiftStatement } from './creatorGiftStatement.ts';

/** What begins like a formula would be one in a spreadsheet. */
const cell = (value: string | number): string => {
  const text = String(value);
  return `"${(/^[=+\-@\t\r]/.test(text) ? `'${text}` : text).replaceAll('"', '""')}"`;
};

/** Some read them by their place: what is new comes last. */
const columns = [
  'stream',
  'date',
  'spentKivo',
  'giftCount',
  'creatorAccrualMinor',
  'supporters',
  'chainLevel',
  'state',
  'title',
];

/** A statement's streams for spreadsheets, one a line. */
export const exportCreatorGiftCsv = ({ streams }: Pick<CreatorGiftStatement, 'streams'>): string =>
  [
    columns,
    ...streams.map(stream => [
      stream.sessionId ?? '',
      stream.date,
      stream.spentKivo,
      stream.giftCount,
      stream.accrualMinor,
      stream.supporters,
      stream.chainLevel,
      stream.state,
      stream.title,
    ]),
  ]
    .map(row => row.map(cell).join(','))
    .join('\n');
