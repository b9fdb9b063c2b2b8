import { useLocale } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';
import { verificationCopy } from './verificationCopy.ts';

const loadDialog = async () => (await import('./ProfileVerificationDialog.tsx')).ProfileVerificationDialog;

/** Leads to the application for one's own profile. */
export function ProfileVerificationRow() {
  const copy = verificationCopy(useLocale());
  const { dialogs } = useShell();
  return (
    <section>
      <SettingRow
        label={copy.title}
        hint={copy.intro}
        control={<Button onClick={() => void dialogs.open(loadDialog, {})}>{copy.open}</Button>}
      />
    </section>
  );
}
