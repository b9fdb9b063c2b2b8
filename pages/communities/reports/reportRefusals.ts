import { refusalsFrom } from '#shell/notices/refusals.ts';

export const reportRefusals = refusalsFrom('community', t => ({
  REPORT_TRANSITION_INVALID: t('moderation.alreadyDecided'),
}));
