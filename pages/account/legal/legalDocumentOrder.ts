/** How lists name the documents, without their texts. */
export const LEGAL_DOCUMENT_ORDER = ['terms', 'privacy', 'guidelines', 'acceptableUse'] as const;

export type LegalDocumentId = (typeof LEGAL_DOCUMENT_ORDER)[number];
