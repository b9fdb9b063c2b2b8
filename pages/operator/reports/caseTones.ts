import type { TagProps } from '#ui/controls/Tag.tsx';
import type { CaseStatus } from './caseRecords.ts';

export const caseTones: Readonly<Record<CaseStatus, TagProps['tone']>> = {
  open: 'ember',
  triaged: 'warning',
  resolved: 'success',
  dismissed: 'neutral',
};
