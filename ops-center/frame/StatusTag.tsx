/*
 * Draws a status as a coloured tag. Word and tone both come from the tables in names.ts, so they
 * can't disagree between places.
 */
import { Tag } from '#ui/controls/Tag.tsx';
import type { Status } from '../plan/vocabulary.ts';
import { statusNames, statusTones } from './names.ts';
import { usePlanning } from './planningContext.ts';

export function StatusTag({ status, size = 'm' }: { status: Status; size?: 's' | 'm' }) {
  const { t } = usePlanning();
  return (
    <Tag size={size} tone={statusTones[status]}>
      {t(`status.${statusNames[status]}`)}
    </Tag>
  );
}
