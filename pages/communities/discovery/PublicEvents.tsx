import { useLoaded } from '#core/loading/useLoaded.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { communityDiscoveryCopy } from '../copy/communityDiscoveryCopy.ts';
import { readPublicEvents } from './readPublicEvents.tsx';
import { ThingList } from './view/ThingList.tsx';

const most = 4;

/** The next events that are open to everybody. Nothing while there are none. */
export function PublicEvents() {
  const { locale } = useTranslation('community');
  const shell = useShell();
  const events = useLoaded('public', signal => readPublicEvents(shell, signal));
  if (events.state !== 'there' || !events.data.length) return null;
  const title = communityDiscoveryCopy(locale).upcoming;
  return (
    <section className="communities-public-events" aria-label={title}>
      <h2>{title}</h2>
      <ThingList things={events.data.slice(0, most)} />
    </section>
  );
}
