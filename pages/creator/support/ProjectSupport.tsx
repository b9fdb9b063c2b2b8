/*
 * Renders a project's goal, the buttons that lead to its links, and the buttons to its
 * communities. Each of these blocks depends on what the build settings name and disappears when it
 * has nothing to show, so the component can render nothing at all.
 */
import { createMoneyFormat } from '#i18n/translation/createMoneyFormat.ts';
import { openOutside } from '#shell/links/openOutside.ts';
import { Button } from '#ui/controls/Button.tsx';
import { projectGoal, projectLinks } from './projectLinks.ts';
import { supportHubText } from './supportHubText.ts';

/**
 * The buttons keep this order. A word is both a key of `projectLinks` and the end of a text key
 * such as `link.donate`, so a new one needs both.
 */
const ways = ['donate', 'support', 'campaign', 'website'] as const;
const places = [
  ['community', 'Corvela'],
  ['reddit', 'Reddit'],
  ['instagram', 'Instagram'],
] as const;

/** The ways to support the project, which all lead to the browser, and where its people meet. */
export function ProjectSupport() {
  // The locale serves the goal, which is multiplied by 100 to pass euros as cents: 5000 goes in as
  // 500000.
  const { t, locale } = supportHubText.useTexts();
  // Ways without an address drop out here, so the click handlers needn't check for one.
  const shownWays = ways.filter(way => projectLinks[way]);
  const shownPlaces = places.filter(([place]) => projectLinks[place]);
  return (
    <>
      {projectGoal > 0 && (
        <p className="creator-hub-goal">
          {t('goal', { amount: createMoneyFormat('EUR', locale).write(projectGoal * 100) })}
        </p>
      )}
      {shownWays.length > 0 && (
        <section className="creator-hub-links" aria-label={t('links')}>
          {shownWays.map(way => (
            <Button
              key={way}
              kind={way === 'donate' ? 'primary' : 'default'}
              icon="externalLink"
              onClick={() => void openOutside(projectLinks[way])}
            >
              {t(`link.${way}`)}
            </Button>
          ))}
        </section>
      )}
      {shownPlaces.length > 0 && (
        <section className="creator-hub-links" aria-label={t('join')}>
          <span>{t('join')}</span>
          {shownPlaces.map(([place, name]) => (
            <Button key={place} kind="quiet" onClick={() => void openOutside(projectLinks[place])}>
              {name}
            </Button>
          ))}
        </section>
      )}
    </>
  );
}
