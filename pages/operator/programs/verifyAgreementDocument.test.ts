import { expect, test } from 'vitest';
import { digestText } from '#core/values/digest.ts';
import type { ProgramAgreement, RenderedAgreement } from './agreementRecords.ts';
import { verifyAgreementDocument } from './verifyAgreementDocument.ts';

const name = 'a'.repeat(64);

async function verify(renderedText: string, changes: Partial<RenderedAgreement> = {}): Promise<boolean> {
  const byteSha256 = await digestText(renderedText);
  const named = {
    id: 'paper',
    version: 2,
    digest: name,
    byteSha256,
    contextDigest: name,
    locale: 'en',
    synthetic: false,
  };
  const application = {
    id: 'kettles',
    contract: {
      contextCurrent: true,
      currentDocument: named,
      currentApproval: null,
      capabilities: { canReadDocument: true },
    },
  } as unknown as ProgramAgreement;
  const document = {
    ...named,
    applicationId: 'kettles',
    requestedUiLocale: 'tr',
    fallbackUsed: true,
    encoding: 'UTF-8',
    newline: 'LF',
    renderedText,
    approvalId: null,
    ...changes,
  } as RenderedAgreement;
  return verifyAgreementDocument(application, document, 'tr');
}

test.each<[what: string, text: string, changes: Partial<RenderedAgreement>, counts: boolean]>([
  ['what was named', 'All about kettles.\n', {}, true],
  ['lines that end as on Windows', 'All about\r\nkettles.\r\n', {}, false],
  ['a last line without an end', 'All about kettles.', {}, false],
  ['a mark before the text', '\uFEFFAll about kettles.\n', {}, false],
  ['half a character', 'All about \uD83E.\n', {}, false],
  ['another language that nobody mentions', 'All about kettles.\n', { fallbackUsed: false }, false],
  ['one letter more', 'All about kettles.\n', { renderedText: 'All about kettless.\n' }, false],
  ['another version', 'All about kettles.\n', { version: 1 }, false],
  ['an approval that the application does not know', 'All about kettles.\n', { approvalId: 'ada' }, false],
])('%s', async (_, text, changes, counts) => {
  expect(await verify(text, changes)).toBe(counts);
});
