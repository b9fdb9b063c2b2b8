/*
 * Lists facts about a device as joined pairs of name and state, and has changes read out politely.
 */
import { joinLabel } from '#i18n/translation/joinLabel.ts';
import { useLocale } from '#i18n/translation/useTranslation.ts';

/**
 * The names serve as React keys, so no two facts in one list may share a name.
 */
interface MediaHealthProps {
  label: string;
  /** What is looked at, and how it stands. */
  facts: readonly (readonly [name: string, state: string])[];
}

export function MediaHealth({ label, facts }: MediaHealthProps) {
  const locale = useLocale();
  return (
    <ul className="account-media-health" aria-label={label} aria-live="polite">
      {facts.map(([name, state]) => (
        <li key={name}>{joinLabel(name, state, locale)}</li>
      ))}
    </ul>
  );
}
