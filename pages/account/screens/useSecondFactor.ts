import { useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { askForSecondFactor } from './askForSecondFactor.ts';

/** A button for whoever finds something closed that a second factor opens. */
export function useSecondFactor(onConfirmed: () => void) {
  const { t } = useTranslation('auth');
  const shell = useShell();
  const [busy, setBusy] = useState(false);

  async function ask() {
    setBusy(true);
    const isConfirmed = await askForSecondFactor(shell);
    setBusy(false);
    if (isConfirmed) onConfirmed();
  }
  return { label: t('login.mfa.verify'), busy, onSelect: () => void ask() };
}
