/*
 * Shows the status of a row as a coloured tag, with its word from `status.<name>` in the lane
 * texts.
 */
import { Tag, type TagProps } from '#ui/controls/Tag.tsx';
import { reviewLaneTexts } from './reviewLaneTexts.ts';

const tones = {
  open: 'ember',
  submitted: 'ember',
  requested: 'ember',
  unreviewed: 'ember',
  appealed: 'ember',
  under_review: 'warning',
  in_review: 'warning',
  processing: 'warning',
  review_required: 'warning',
  requires_information: 'neutral',
  identity_verification_required: 'neutral',
  cancelled: 'neutral',
  public: 'neutral',
  approved: 'success',
  paid: 'success',
  quarantined: 'danger',
  failed: 'danger',
  reversed: 'danger',
} satisfies Record<string, TagProps['tone']>;

/**
 * Taken from the keys of `tones`, so a status that `laneRecords.ts` lets in but that has no tone
 * here fails to compile where a desk passes it on.
 */
export type StatusWord = keyof typeof tones;

export function LaneStatus({ status }: { status: StatusWord }) {
  const { t } = reviewLaneTexts.useTexts();
  return (
    <Tag size="m" tone={tones[status]}>
      {t(`status.${status}`)}
    </Tag>
  );
}
