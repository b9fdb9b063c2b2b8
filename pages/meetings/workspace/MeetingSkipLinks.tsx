import { keysOf } from '#core/values/keysOf.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import './MeetingSkipLinks.css';

const places = {
  'skip.people': 'meeting-media-stage',
  'skip.controls': 'meeting-control-dock',
  'skip.panel': 'meeting-side-panel',
} as const;

/** For the keyboard: past everything that lies between. They show once they have the focus. */
export function MeetingSkipLinks({ hasPanel }: { hasPanel: boolean }) {
  const { t } = useTranslation('meetings');
  const names = keysOf(places);
  return (
    <nav className="meetings-skip" aria-label={t('skip.label')}>
      {names
        .filter(name => hasPanel || name !== 'skip.panel')
        .map(name => (
          <button key={name} type="button" onClick={() => document.getElementById(places[name])?.focus()}>
            {t(name)}
          </button>
        ))}
    </nav>
  );
}
