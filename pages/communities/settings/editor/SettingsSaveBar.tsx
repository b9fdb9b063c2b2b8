import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { SaveBar } from '#ui/layout/SaveBar.tsx';

export interface SaveNotice {
  readonly text: string;
  readonly isFault: boolean;
}

interface SettingsSaveBarProps {
  /** What came of the last save. */
  notice: SaveNotice | undefined;
  /** Why the draft can't be saved yet. */
  fault: string | undefined;
  hasUnsaved: boolean;
  canManage: boolean;
  isSaving: boolean;
  onSave(): void;
}

/** Stays in view below the settings and says how things stand. */
export function SettingsSaveBar({ notice, fault, hasUnsaved, canManage, isSaving, onSave }: SettingsSaveBarProps) {
  const { t } = useTranslation('common');
  const standing = !canManage
    ? t('communitySettings.noPermission')
    : (fault ?? t(hasUnsaved ? 'communitySettings.unsaved' : 'communitySettings.upToDate'));
  return (
    <SaveBar tone={notice && (notice.isFault ? 'danger' : 'success')} message={notice?.text ?? standing}>
      <Button kind="primary" disabled={!canManage || fault !== undefined} busy={isSaving} onClick={onSave}>
        {t(isSaving ? 'status.saving' : 'communitySettings.save')}
      </Button>
    </SaveBar>
  );
}
