import type { GiftStatement } from './giftStatement.ts';

/** What begins like a formula would be one in a spreadsheet. */
const cell = (value: string | number): string => {
  const text = String(value);
  return `"${(/^[=+\-@\t\r]/.test(text) ? `'${text}` : text).replaceAll('"', '""')}"`;
};

const columns = ['stream', 'title', 'date', 'spentKivo', 'giftCount', 'creatorAccrualMinor', 'supporters'];

/** A statement's streams for spreadsheets, one a line. */
export const writeGiftCsv = ({ streams }: Pick<GiftStatement, 'streams'>): string =>
  [
    columns,
    ...streams.map(stream => [
      stream.sessionId ?? '',
      stream.title,
      stream.date,
      stream.spentKivo,
      stream.giftCount,
      stream.accrualMinor,
      stream.supporters,
    ]),
  ]
    .map(row => row.map(cell).join(','))
    .join('\n');
