import type { SettingsTextKey } from '#core/settings/settingsI18n.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { scrollBehavior } from '#ui/layout/scrollBehavior.ts';

function goTo(id: string) {
  document.getElementById(id)?.scrollIntoView({ block: 'start', behavior: scrollBehavior() });
}

/** At the top of a long page: leads to its sections, which are given by their ids. */
export function JumpLinks({ to }: { to: Readonly<Record<string, SettingsTextKey>> }) {
  const { t } = useSettingsTranslation();
  return (
    <nav className="settings-actions" aria-label={t('nav.jump')}>
      {Object.entries(to).map(([id, label]) => (
        <Button key={id} size="s" onClick={() => goTo(id)}>
          {t(label)}
        </Button>
      ))}
    </nav>
  );
}
