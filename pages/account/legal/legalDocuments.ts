import { legalConfig } from '#core/config/legalConfig.ts';
import { brandAssets } from '#ui/brand/brandAssets.ts';
import { acceptableUse } from './documents/acceptableUse.ts';
import { guidelines } from './documents/guidelines.ts';
import type { LegalSection } from './documents/legalSection.ts';
import { privacy } from './documents/privacy.ts';
import { terms } from './documents/terms.ts';
import type { LegalDocumentId } from './legalDocumentOrder.ts';

export interface LegalDocument {
  readonly id: LegalDocumentId;
  readonly title: string;
  readonly updatedLabel: string;
  readonly sections: readonly LegalSection[];
}

const describe = (id: LegalDocumentId, name: string, sections: readonly LegalSection[]): LegalDocument => ({
  id,
  title: `${brandAssets.name} ${name} — Taslak / Draft`,
  updatedLabel: `Sürüm ${legalConfig.currentVersion} · ${legalConfig.effectiveLabel}`,
  sections,
});

/** The documents are Turkish whatever the interface speaks, since that is the text that counts. */
export const LEGAL_DOCUMENTS: Readonly<Record<LegalDocumentId, LegalDocument>> = {
  terms: describe('terms', 'Kullanım Koşulları', terms),
  privacy: describe('privacy', 'KVKK Aydınlatma Metni ve Gizlilik Politikası', privacy),
  guidelines: describe('guidelines', 'Topluluk Kuralları', guidelines),
  acceptableUse: describe('acceptableUse', 'Kabul Edilebilir Kullanım Politikası', acceptableUse),
};
