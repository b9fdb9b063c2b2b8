import { settingsService } from '#core/settings/settingsService.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import type { LegalDocumentId } from './legalDocumentOrder.ts';
import { LEGAL_DOCUMENTS } from './legalDocuments.ts';
import { LegalParagraph } from './localized/LegalParagraph.tsx';
import { parseLegalMarkdown, parsePledge } from './localized/legalMarkdown.ts';
import { getLocalizedLegalTexts } from './localized/localizedLegalTexts.ts';
import './LegalDocumentBody.css';

interface LegalDocumentBodyProps {
  documentId: LegalDocumentId;
  /** Its headings stand below those of the page around it. */
  nested?: boolean;
}

/** One document with what belongs to it in the reader's own language. */
export function LegalDocumentBody({ documentId, nested = false }: LegalDocumentBodyProps) {
  const { t } = useTranslation('auth');
  const Heading = nested ? 'h4' : 'h3';
  const code = useStoreValue(settingsService, settings => settings.appearanceSettings.language);
  const { language, texts } = getLocalizedLegalTexts(code);
  const pledge = documentId === 'guidelines' ? parsePledge(texts.pledge) : null;
  const supplement = documentId === 'guidelines' || documentId === 'privacy' ? texts[documentId] : '';
  return (
    <div className="account-legal">
      <p className="legal-review-banner account-legal-draft">
        <Icon name="bell" size="sm" /> {t('legal.reader.draft')}
      </p>
      {pledge && (
        <section lang={language}>
          <Heading>{pledge.title}</Heading>
          <p>{pledge.introduction}</p>
          <ol>
            {pledge.commitments.map(({ title, text }) => (
              <li key={title + text}>
                <strong>{title}</strong> {text}
              </li>
            ))}
          </ol>
        </section>
      )}
      {LEGAL_DOCUMENTS[documentId].sections.map(({ heading, body }) => (
        <section key={heading} lang="tr">
          <Heading>{heading}</Heading>
          <p>{body}</p>
        </section>
      ))}
      {supplement && (
        <div lang={language}>
          {parseLegalMarkdown(supplement).map(({ heading, paragraphs }) => (
            <section key={heading}>
              <Heading>{heading}</Heading>
              {paragraphs.map(text => (
                <LegalParagraph key={text} text={text} />
              ))}
            </section>
          ))}
        </div>
      )}
    </div>
  );
}
