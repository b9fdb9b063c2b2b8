/*
 * Shows one topic: its summary, its steps as a numbered list, and buttons to the settings and
 * places that belong to it. The steps are the lines of one translated text, and a line that opens
 * with a question is split so that the question stands out. The buttons come from what the shell
 * offers, filtered by the topic's own lists, so they follow the shell's order and not the topic's.
 */
import { settingsSectionLabel } from '#core/settings/settingsI18n.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { settingsPages } from '#settings/dialog/settingsPages.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { listNavigationDestinations } from '#shell/navigation/destinations.ts';
import { openDestination } from '#shell/navigation/openDestination.ts';
import { Button } from '#ui/controls/Button.tsx';
import { helpSupportCopy } from '../../texts/helpSupportCopy.ts';
import { stepsOf } from '../findTopics.ts';
import type { HelpTopic } from '../helpTopics.ts';

/** What a step answers stands before its answer. */
const answered = /^([^?]+\?) (.+)$/;

export function HelpArticle({ topic }: { topic: HelpTopic }) {
  const { t } = helpSupportCopy.useTexts();
  return (
    <article className="support-article">
      <p>{t(`topic.${topic.id}.summary`)}</p>
      <ol>
        {stepsOf(t, topic).map(step => {
          // “No sound? Check the output.” becomes the question “No sound?” and the answer “Check
          // the output.” A line that doesn't match gives null, the empty array stands in for it,
          // and the answer falls back to the whole step.
          const [, question, answer = step] = answered.exec(step) ?? [];
          return (
            <li key={step}>
              {question && <strong>{question} </strong>}
              {answer}
            </li>
          );
        })}
      </ol>
      <WaysOn topic={topic} />
    </article>
  );
}

/** Leads to what the steps speak of, as far as it exists here. */
function WaysOn({ topic: { settings = [], places = [] } }: { topic: HelpTopic }) {
  const { locale } = useSettingsTranslation();
  const { t: tWindow } = useTranslation('navigation');
  const shell = useShell();
  const pages = shell.features.entriesOf(settingsPages).filter(({ section }) => settings.includes(section));
  const destinations = listNavigationDestinations(tWindow, shell).filter(({ key }) => places.includes(key));
  // Some topics name neither settings nor places, and those that are named may not be offered. An
  // empty box would be left under the steps otherwise.
  if (!pages.length && !destinations.length) return null;
  return (
    <div className="support-ways">
      {pages.map(({ section, icon }) => (
        <Button key={section} icon={icon} onClick={() => shell.overlays.openSettings(section)}>
          {settingsSectionLabel(section, locale)}
        </Button>
      ))}
      {destinations.map(({ key, icon, label }) => (
        <Button key={key} icon={icon} onClick={() => void openDestination(shell, key)}>
          {label}
        </Button>
      ))}
    </div>
  );
}
