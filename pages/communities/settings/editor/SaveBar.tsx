import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Icon } from '#ui/icons/Icon.tsx';

export interface SaveNotice {
  readonly text: string;
  readonly isFault: boolean;
}

interface SaveBarProps {
  /** What came of the last save. */
  notice: SaveNotice | undefined;
  /** Why the draft can't be saved. */
  fault: string | undefined;
  hasUnsaved: boolean;
  canManage: boolean;
  isSaving: boolean;
  onSave(): void;
}

/** Stays in view below the settings and says how things stand. */
export function SaveBar({ notice, fault, hasUnsaved, canManage, isSaving, onSave }: SaveBarProps) {
  const { t } = useTranslation('common');
  const standing = !canManage
    ? t('communitySettings.noPermission')
    : (fault ?? t(hasUnsaved ? 'communitySettings.unsaved' : 'communitySettings.upToDate'));
  const isFault = notice ? notice.isFault : fault !== undefined;
  return (
    <footer className="communities-save-bar" data-fault={isFault} data-unsaved={hasUnsaved}>
      <p role={isFault ? 'alert' : 'status'}>
        {isFault && <Icon name="warning" size="sm" filled />}
        {notice && !isFault && <Icon name="checkCircle" size="sm" filled />}
        {notice?.text ?? standing}
      </p>
      <Button kind="primary" disabled={!canManage || fault !== undefined} busy={isSaving} onClick={onSave}>
        {t(isSaving ? 'status.saving' : 'communitySettings.save')}
      </Button>
    </footer>
  );
}
