import { useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Lazy } from '#shell/kernel/Lazy.tsx';
import { accountScreens } from '../accountScreens.ts';
import './PublicLinks.css';

/** What everybody may read without an account. */
export function PublicLinks({ onSupport }: { onSupport: () => void }) {
  const { t } = useTranslation('auth');
  const [shown, setShown] = useState<'privacy' | 'terms' | null>(null);
  return (
    <>
      {/* biome-ignore lint/a11y/useSemanticElements: no form fields */}
      <div className="account-public-links" role="group" aria-label={t('login.legal.linksAria')}>
        <button type="button" onClick={() => setShown('privacy')}>
          {t('login.legal.privacy')}
        </button>
        <button type="button" onClick={() => setShown('terms')}>
          {t('login.legal.terms')}
        </button>
        <button type="button" onClick={onSupport}>
          {t('login.legal.support')}
        </button>
      </div>
      {shown && <Lazy load={accountScreens.document} props={{ documentId: shown, onClose: () => setShown(null) }} />}
    </>
  );
}
