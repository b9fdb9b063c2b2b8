import { useEffect, useRef, useState } from 'react';
import { LegalDocumentBody } from '#account/legal/LegalDocumentBody.tsx';
import type { LegalDocumentId } from '#account/legal/legalDocumentOrder.ts';
import { LEGAL_DOCUMENTS } from '#account/legal/legalDocuments.ts';
import { appConfiguration } from '#core/config/appConfiguration.ts';
import { legalConfig } from '#core/config/legalConfig.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { openOutside } from '#shell/links/openOutside.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';
import { AcceptanceRow } from './AcceptanceRow.tsx';
import './LegalSettingsPage.css';

/** The notice about privacy has a section of its own. */
const listed = Object.values(LEGAL_DOCUMENTS).filter(({ id }) => id !== 'privacy');

/** What the person has agreed to, and the documents to read. */
export function LegalSettingsPage() {
  const { t, locale } = useSettingsTranslation();
  const [shown, setShown] = useState<LegalDocumentId>();
  const [wasReading, setWasReading] = useState(false);
  const panel = useRef<HTMLElement>(null);
  // Whoever comes back goes on where they left the list.
  useEffect(() => {
    if (wasReading && !shown) panel.current?.querySelector('button')?.focus();
  }, [wasReading, shown]);

  if (shown) return <OpenDocument id={shown} onClose={() => setShown(undefined)} />;
  const center = `${appConfiguration.appOrigin}${locale === 'tr' ? '' : `/${locale}`}/legal`;
  return (
    <div className="legal-settings-stack settings-legal">
      <section aria-label={t('legal.versionSectionAria')}>
        <SettingRow
          label={`${t('legal.versionSectionAria')} ${legalConfig.currentVersion}`}
          hint={`${t('legal.professionalReview')} ${t('legal.versionHelp')}`}
          control={null}
        />
        <AcceptanceRow />
      </section>
      <section ref={panel} className="legal-settings-panel" aria-label={t('legal.documentsAria')}>
        <h3>{t('legal.documentsTitle')}</h3>
        {listed.map(({ id, title, updatedLabel }) => (
          <button
            key={id}
            type="button"
            className="settings-legal-entry"
            aria-label={t('legal.openDocument', { title })}
            onClick={() => {
              setShown(id);
              setWasReading(true);
            }}
          >
            <span lang="tr">
              {title}
              <small>{updatedLabel}</small>
            </span>
            <Icon name="chevronRight" size="sm" />
          </button>
        ))}
        <div className="settings-legal-links">
          <Button icon="externalLink" onClick={() => void openOutside(center)}>
            {t('legal.publicCenter')}
          </Button>
          <Button icon="externalLink" onClick={() => void openOutside(`${center}/cookies`)}>
            {t('legal.cookieNotice')}
          </Button>
        </div>
        <p>
          {t('legal.footer', {
            version: appConfiguration.version,
            channel: appConfiguration.releaseChannel,
            legalVersion: legalConfig.currentVersion,
          })}
        </p>
      </section>
    </div>
  );
}

function OpenDocument({ id, onClose }: { id: LegalDocumentId; onClose: () => void }) {
  const { t } = useSettingsTranslation();
  const { title, updatedLabel } = LEGAL_DOCUMENTS[id];
  const heading = useRef<HTMLHeadingElement>(null);
  useEffect(() => {
    heading.current?.scrollIntoView({ block: 'center' });
    heading.current?.focus();
  }, []);
  return (
    <article className="settings-legal-document">
      <Button icon="arrowLeft" onClick={onClose}>
        {t('legal.backToDocuments')}
      </Button>
      <h3 ref={heading} lang="tr" tabIndex={-1}>
        {title}
      </h3>
      <p lang="tr">{updatedLabel}</p>
      <LegalDocumentBody documentId={id} nested />
    </article>
  );
}
