import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Notice } from '#ui/notices/Notice.tsx';

/** Tells somebody why they can't come back, and leads them to where they can object. */
export function BannedHere({ reason, onLeave }: { reason: string; onLeave(): void }) {
  const { t } = useTranslation('notifications');
  const { t: tSettings } = useSettingsTranslation();
  const { overlays } = useShell();
  function showDecision() {
    onLeave();
    overlays.openSettings('Legal', 'legal-cases');
  }
  return (
    <Notice
      tone="warning"
      className="communities-on-its-way"
      action={{ label: tSettings('cases.title'), onSelect: showDecision }}
    >
      {t('local.membership.banned', { reason })}
    </Notice>
  );
}
