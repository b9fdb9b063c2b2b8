import type { TagProps } from '#ui/controls/Tag.tsx';
import type { TicketStatus } from './supportRecords.ts';

export const ticketTones = {
  open: 'ember',
  pending: 'warning',
  resolved: 'success',
  closed: 'neutral',
  merged: 'neutral',
} as const satisfies Record<TicketStatus, TagProps['tone']>;
