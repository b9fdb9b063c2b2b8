import type { TagProps } from '#ui/controls/Tag.tsx';
import type { ProgramApplication } from '../programRecords.ts';

export const applicationTones: Partial<Record<ProgramApplication['status'], TagProps['tone']>> = {
  submitted: 'ember',
  under_review: 'accent',
  additional_information_required: 'warning',
  negotiating: 'info',
  terms_agreed: 'success',
  identity_verification: 'accent',
  contract_review: 'accent',
  awaiting_acceptance: 'warning',
  accepted_pending_activation: 'success',
};
