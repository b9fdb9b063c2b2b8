import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Tag, type TagProps } from '#ui/controls/Tag.tsx';
import type { ReviewState } from '../reviewRecords.ts';

const tones: Readonly<Record<ReviewState, TagProps['tone']>> = {
  submitted: 'ember',
  requires_changes: 'warning',
  rejected: 'danger',
  approved: 'accent',
  suspended: 'danger',
  published: 'success',
};

export function StateTag({ state }: { state: ReviewState }) {
  const { t } = useTranslation('productReview');
  return (
    <Tag size="m" tone={tones[state]}>
      {t(`state.${state}`)}
    </Tag>
  );
}
