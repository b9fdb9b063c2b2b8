import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { PanelLink } from './PanelLink.tsx';

export interface PaperLinksProps {
  onOpenRules(): void;
  onOpenGuidelines(): void;
  onReport: (() => void) | undefined;
}

/** What holds in a community, and the way to say that something is wrong there. */
export function PaperLinks({ onOpenRules, onOpenGuidelines, onReport }: PaperLinksProps) {
  const { t } = useTranslation('common');
  return (
    <>
      <PanelLink icon="list" onClick={onOpenRules}>
        {t('communitySettings.rules')}
      </PanelLink>
      <PanelLink icon="document" onClick={onOpenGuidelines}>
        {t('communityAdmin.guidelines')}
      </PanelLink>
      {onReport && (
        <PanelLink icon="flag" onClick={onReport}>
          {t('action.report')}
        </PanelLink>
      )}
    </>
  );
}
