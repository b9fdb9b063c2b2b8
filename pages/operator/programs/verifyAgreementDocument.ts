import { digestText } from '#core/values/digest.ts';
import { keysOf } from '#core/values/keysOf.ts';
import {
  type AgreementLocale,
  documentIdentity,
  type ProgramAgreement,
  type RenderedAgreement,
} from './agreementRecords.ts';

/** Text as it is hashed on every machine: whole characters, and each line ended in the same way. */
const isPlain = (text: string): boolean =>
  text.endsWith('\n') && !text.startsWith('\uFEFF') && !/[\r\0]/.test(text) && text.isWellFormed();

/** Whether there is an agreement to read that fits what both sides have agreed on. */
export function canReadAgreementDocument({ contract }: ProgramAgreement): boolean {
  if (!contract) return false;
  const { capabilities, contextCurrent, currentDocument } = contract;
  return capabilities.canReadDocument && contextCurrent && currentDocument !== null;
}

/** Whether that is exactly the agreement which the application names, to the letter, and approved as it says. */
export async function verifyAgreementDocument(
  application: ProgramAgreement,
  document: RenderedAgreement,
  requestedLocale: AgreementLocale,
): Promise<boolean> {
  const { currentDocument = null, currentApproval = null } = application.contract ?? {};
  return (
    canReadAgreementDocument(application) &&
    document.applicationId === application.id &&
    document.requestedUiLocale === requestedLocale &&
    document.fallbackUsed === (document.locale !== requestedLocale) &&
    document.approvalId === (currentApproval?.id ?? null) &&
    keysOf(documentIdentity).every(name => document[name] === currentDocument?.[name]) &&
    document.encoding === 'UTF-8' &&
    document.newline === 'LF' &&
    isPlain(document.renderedText) &&
    (await digestText(document.renderedText)) === document.byteSha256
  );
}
