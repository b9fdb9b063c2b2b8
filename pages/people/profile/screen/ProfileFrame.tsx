import type { ReactNode } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { Page } from '#ui/layout/Sheet.tsx';
import { CoverBack } from '#ui/people/CoverBack.tsx';
import { takeLostFocus } from '#ui/surroundings/takeFocus.ts';
import './ProfileFrame.css';

interface ProfileFrameProps {
  /** Whose page it is, once that is known. */
  name?: string;
  mode: 'own' | 'public' | 'public-read-only' | 'private' | 'private-approved' | 'blocked' | 'loading' | 'unavailable';
  children: ReactNode;
}

/** What all forms of a profile have in common: a page that leads back to where it was opened. */
export function ProfileFrame({ name, mode, children }: ProfileFrameProps) {
  const { t } = useTranslation('profile');
  const { t: tCommon } = useTranslation('common');
  const { navigation } = useShell();
  const returnTo = useShellValue(
    shell => shell.navigation,
    place => (place.view === 'profile' ? place.returnTo : undefined),
  );
  return (
    <Page
      ref={takeLostFocus}
      tabIndex={-1}
      className="people-page profile-view"
      label={name ? t('accessibility.namedProfile', { name }) : mode === 'loading' ? t('page.loading') : undefined}
      data-mode={mode}
      aria-busy={mode === 'loading'}
    >
      {children}
      {returnTo && <CoverBack label={tCommon('action.back')} onClick={() => void navigation.open(returnTo)} />}
    </Page>
  );
}
