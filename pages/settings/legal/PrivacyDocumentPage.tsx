import { LegalDocumentBody } from '#account/legal/LegalDocumentBody.tsx';
import { LEGAL_DOCUMENTS } from '#account/legal/legalDocuments.ts';

/** What the service does with personal data. */
export function PrivacyDocumentPage() {
  const { title, updatedLabel } = LEGAL_DOCUMENTS.privacy;
  return (
    <article className="settings-legal-document">
      <h3 lang="tr">{title}</h3>
      <p lang="tr">{updatedLabel}</p>
      <LegalDocumentBody documentId="privacy" nested />
    </article>
  );
}
