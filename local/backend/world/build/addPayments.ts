/*
 * Gives several people a wallet, then adds a bonus, a moderation observation and three invoices
 * for one of them. Each invoice exists twice, as a PDF in storage and as a row that holds its
 * path, and both are made from the same number and amount. The PDF is put together by hand as
 * text.
 */
import type { Services } from '../../core/module.ts';
import { shadow_moderation_observations } from '../../modules/account/moderationCases.ts';
import { invoices, kivo_wallets } from '../../modules/creator/wallet.ts';
import { idOf } from '../people.ts';
import { steadyId } from '../steadyId.ts';

const day = 86_400_000;
const daysFromNow = (days: number) => new Date(Date.now() + days * day).toISOString();

/** In Kivo. */
const saved = { elif: 1_850, mira: 6_400, deniz: 720, jonas: 12_500, anya: 2_300, emre: 950, sofia: 300, hugo: 5_100 };

/** Who has Kivo to give, and what one person has paid, saved and applied for, so that their settings have something to tell. */
export function addPayments({ db, storage }: Services): void {
  for (const [who, purchased] of Object.entries(saved))
    db(kivo_wallets).insert({ user_id: idOf(who), purchased, bonus: 0 });
  const user_id = idOf('elif');
  // The wallet has to exist already, so this comes after the loop that inserts them.
  db(kivo_wallets).update({ user_id }, { bonus: 40, bonus_ends_at: daysFromNow(18) });
  db(shadow_moderation_observations).insert({
    author_id: user_id,
    review_status: 'confirmed',
    excerpt: 'If you solder like that again, I’ll come over and unplug your house.',
    created_at: daysFromNow(-12),
  });
  // The position sets number and date: 0, 1 and 2 give 00118, 00159 and 00200, issued 75, 45 and
  // 15 days ago.
  for (const [at, gross_minor] of [4_990, 4_990, 12_900].entries()) {
    const order_id = steadyId(`invoice ${at}`);
    const number = `COR-2026-${String(118 + at * 41).padStart(5, '0')}`;
    const storage_path = `${user_id}/${order_id}.pdf`;
    storage.put('invoices', storage_path, writeInvoice(number, gross_minor), 'application/pdf');
    db(invoices).insert({ order_id, user_id, number, issued_at: daysFromNow(at * 30 - 75), gross_minor, storage_path });
  }
}

/** The least that a reader of documents opens: one page with two lines. */
function writeInvoice(number: string, grossMinor: number): Uint8Array {
  // The second line stands 28 points below the first, and 4_990 is printed as 49.90. The number
  // sits between parentheses, so it must not contain any itself, nor a backslash.
  const lines = `BT /F1 18 Tf 72 760 Td (Invoice ${number}) Tj 0 -28 Td (Total: ${(grossMinor / 100).toFixed(2)} TRY) Tj ET`;
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    '<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Contents 4 0 R /Resources << /Font << /F1 5 0 R >> >> >>',
    `<< /Length ${lines.length} >>\nstream\n${lines}\nendstream`,
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>',
  ];
  let document = '%PDF-1.4\n';
  // Each place is the offset of an object, taken before the object is appended. The header has 9
  // characters, so object 1 starts at 9 and object 2 at 58. Lengths in characters serve as lengths
  // in bytes only while the text stays ASCII.
  const places = objects.map((object, at) => {
    const place = document.length;
    document += `${at + 1} 0 obj\n${object}\nendobj\n`;
    return `${String(place).padStart(10, '0')} 00000 n \n`;
  });
  // A reader expects entries of exactly 20 bytes, which is why a space stands before each line
  // break. Object 0 is the free entry, hence one more than there are objects.
  const table = `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n${places.join('')}`;
  const end = `trailer\n<< /Size ${objects.length + 1} /Root 1 0 R >>\nstartxref\n${document.length}\n%%EOF\n`;
  return new TextEncoder().encode(document + table + end);
}
