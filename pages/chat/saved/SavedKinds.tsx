import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { Segmented } from '#ui/choices/Segmented.tsx';
import { takeLostFocus } from '#ui/surroundings/takeFocus.ts';
import { savedKinds } from './savedKinds.ts';

/** Leads from one kind of saved things to the others. */
export function SavedKinds() {
  const { t, locale } = useTranslation('feed');
  const { features, navigation } = useShell();
  const shown = useShellValue(
    shell => shell.navigation,
    ({ view }) => view,
  );
  const kinds = features.entriesOf(savedKinds);
  return (
    // Each kind has a screen of its own: whoever goes from one to the next by keys is still here.
    <header ref={takeLostFocus} tabIndex={-1} className="chat-kept-title">
      <h1>{t('prototype.saved')}</h1>
      {kinds.length > 1 && (
        <Segmented
          fill
          label={t('prototype.saved')}
          value={shown}
          options={kinds.map(({ view, label }) => ({ value: view, label: label(locale) }))}
          onChange={view => void navigation.open(kinds.find(kind => kind.view === view)!.view)}
        />
      )}
    </header>
  );
}
