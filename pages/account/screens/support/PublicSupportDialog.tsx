import '#i18n/locales/laterEnglish.ts';
import { legalConfig } from '#core/config/legalConfig.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { DocumentDialog } from '../../legal/DocumentDialog.tsx';
import './PublicSupportDialog.css';

const { contactEmail, privacyEmail, securityEmail, website } = legalConfig;

/** What people may want to know before they can sign in, and whom to write about it. */
const topics = [
  ['account'],
  ['social-sign-in'],
  ['security', securityEmail],
  ['privacy', privacyEmail],
  ['email-preferences'],
  ['content-appeals'],
  ['age-policy'],
  ['support-scope', contactEmail],
] as const;

/** Help for people who can't sign in. It only tells where to write; opening it sends nothing. */
export function PublicSupportDialog({ onClose }: { onClose: () => void }) {
  const { t } = useTranslation('account');
  const { t: tAuth } = useTranslation('auth');
  const link = tAuth('login.forgotPassword');
  return (
    <DocumentDialog
      eyebrow="Corvela"
      title={t('support.title')}
      contentLabel={t('support.contentAria')}
      closeLabel={t('support.closeAria')}
      onClose={onClose}
    >
      <div className="account-support">
        <p>{t('support.intro')}</p>
        <section>
          <h3>{t('support.contact')}</h3>
          <p>
            <a href={`mailto:${contactEmail}`}>{contactEmail}</a>
          </p>
          <p>{t('support.website', { website })}</p>
          <p>{t('support.howTo')}</p>
          <p>
            <strong>{t('support.warning')}</strong>
          </p>
        </section>
        {topics.map(([topic, email = '']) => (
          <section key={topic}>
            <h3>{t(`support.${topic}.title`)}</h3>
            {t(`support.${topic}.body`, { email, link })
              .split('\n')
              .map(paragraph => (
                <p key={paragraph}>{paragraph}</p>
              ))}
          </section>
        ))}
      </div>
    </DocumentDialog>
  );
}
