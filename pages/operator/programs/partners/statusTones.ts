import type { TagProps } from '#ui/controls/Tag.tsx';
import type { ProgramApplication } from '../programRecords.ts';

export const statusTones: Partial<Record<ProgramApplication['status'], TagProps['tone']>> = {
  submitted: 'ember',
  under_review: 'accent',
  additional_information_required: 'warning',
  negotiating: 'info',
  terms_agreed: 'success',
};
