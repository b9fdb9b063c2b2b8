import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Notice } from '#ui/notices/Notice.tsx';
import { useUiTexts } from '#ui/surroundings/uiSurroundings.ts';

interface UnsavedNoticeProps {
  /** Why the person can't store it any more. */
  reason: string;
  onLeave(): void;
}

/** Stands over what somebody was writing when others took their right to it. They can still copy it. */
export function UnsavedNotice({ reason, onLeave }: UnsavedNoticeProps) {
  const { t } = useTranslation('businessOwner');
  const texts = useUiTexts();
  return (
    <Notice tone="warning" icon="warning" action={{ label: texts.leave, onSelect: onLeave }}>
      <b>{reason}</b> {t('team.leftUnsaved')}
    </Notice>
  );
}
