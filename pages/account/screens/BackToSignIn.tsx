import type { ReactNode } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';

interface BackToSignInProps {
  onBack: () => void;
  /** Another way on, which stands first. */
  children?: ReactNode;
}

/** Stands below what somebody does instead of signing in. */
export function BackToSignIn({ onBack, children }: BackToSignInProps) {
  const { t } = useTranslation('auth');
  return (
    <footer className="shell-auth-card-foot">
      {children}
      <button type="button" className="shell-auth-link" onClick={onBack}>
        {t('recovery.back')}
      </button>
    </footer>
  );
}
