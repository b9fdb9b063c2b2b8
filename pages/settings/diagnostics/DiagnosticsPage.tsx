import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { SupportCard } from '#support/report/SupportCard.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { scrollBehavior } from '#ui/layout/scrollBehavior.ts';
import { DiagnosticsSnapshot } from './DiagnosticsSnapshot.tsx';
import { LogsViewer } from './LogsViewer.tsx';

const blocks = ['support', 'snapshot', 'logs'] as const;

function goTo(block: (typeof blocks)[number]) {
  document.getElementById(`diagnostics-${block}`)?.scrollIntoView({ block: 'start', behavior: scrollBehavior() });
}

function JumpLinks() {
  const { t } = useSettingsTranslation();
  return (
    <nav className="settings-actions" aria-label={t('diagnostics.shell.jump.aria')}>
      {blocks.map(block => (
        <Button key={block} size="s" onClick={() => goTo(block)}>
          {t(`diagnostics.shell.jump.${block}`)}
        </Button>
      ))}
    </nav>
  );
}

/** Help first, then what helps the helpers. */
export const DiagnosticsPage = () => (
  <>
    <JumpLinks />
    <SupportCard />
    <DiagnosticsSnapshot />
    <LogsViewer />
  </>
);
