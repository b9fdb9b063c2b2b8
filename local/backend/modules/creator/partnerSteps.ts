import type { Database } from '../../core/database.ts';
import type { Procedure } from '../../core/module.ts';
import { escapeText } from '../../core/page.ts';
import {
  amend_program_social_profiles,
  issue_program_social_challenge,
  recipientAccount,
} from '../operator/programAccounts.ts';
import { accept_program_contract, agreementOf, identify } from '../operator/programAgreements.ts';
import {
  openRequestOf,
  type ProgramApplication,
  type ProgramContent,
  provide_program_information,
  snapshotsOf,
} from '../operator/programApplications.ts';
import { accept_program_offer, currentOfferOf } from '../operator/programNegotiation.ts';

/** What the service waits for an applicant to do. Texts are HTML. */
interface PartnerStep {
  text: string;
  fields?: string;
  verb: string;
  procedure: Procedure;
  args(form: FormData): object;
  /** What the answer says that is never said again. */
  tell?(reply: unknown): string;
}

const input = (label: string, name: string) => `<p><label>${label}<br><input name="${name}" required></label></p>`;
export const tellFields = {
  displayName: input('Name', 'displayName'),
  introduction: input('What you would like to do', 'introduction'),
  socialProfiles: input('Instagram account', 'instagram'),
};

/** What somebody has written into some of these fields. */
export function readTold(form: FormData): Partial<ProgramContent> {
  const written = (name: string) => String(form.get(name) ?? '').trim();
  const handle = written('instagram').replace(/^@/, '');
  const canonicalUrl = `https://www.instagram.com/${encodeURIComponent(handle)}/`;
  return {
    ...(form.has('displayName') && { displayName: written('displayName') }),
    ...(form.has('introduction') && { introduction: written('introduction') }),
    ...(handle && { socialProfiles: [{ platform: 'instagram', handle: `@${handle}`, canonicalUrl }] }),
  };
}

export function findPartnerStep(db: Database, application: ProgramApplication): PartnerStep | undefined {
  const asked = openRequestOf(db, application);
  if (asked) {
    return {
      text: `<p>${escapeText(asked.public_reason ?? '')}</p>`,
      fields: asked.fields.map(field => tellFields[field as keyof typeof tellFields]).join(''),
      verb: 'Send',
      procedure: provide_program_information,
      args: form => ({ target_request_id: asked.id, target_patch: readTold(form) }),
    };
  }
  const { status } = application;
  if (status === 'negotiating') return findOffer(db, application);
  if (status === 'terms_agreed' || status === 'identity_verification') return findProof(db, application);
  return status === 'awaiting_acceptance' ? findAgreement(db, application) : undefined;
}

function findOffer(db: Database, { id }: ProgramApplication): PartnerStep | undefined {
  const offer = currentOfferOf(db, id);
  if (!offer || offer.applicant_accepted_at) return undefined;
  const { price, scope, pricingDescription } = offer.content;
  const amount = (price.amountMinor / 100).toLocaleString('en', { style: 'currency', currency: price.currency });
  return {
    text: `<p>Corvela offers ${amount}: ${escapeText(scope)}</p><p>${escapeText(pricingDescription)}</p>`,
    verb: 'Accept this offer',
    procedure: accept_program_offer,
    args: () => ({ target_offer_id: offer.id, target_offer_digest: offer.digest, target_step_up_challenge_id: null }),
  };
}

function findProof(db: Database, { id }: ProgramApplication): PartnerStep {
  const profiles = snapshotsOf(db, id).at(-1)!.content.socialProfiles;
  const handle = profiles.find(({ platform }) => platform === 'instagram')?.handle;
  if (!handle) {
    return {
      text: '<p>We agree on the terms. Which account is yours?</p>',
      fields: tellFields.socialProfiles,
      verb: 'Save',
      procedure: amend_program_social_profiles,
      args: form => ({ target_profiles: [...profiles, ...(readTold(form).socialProfiles ?? [])], target_reason: null }),
    };
  }
  const account = escapeText(handle);
  return {
    text: `<p>Prove that ${account} is yours: get a code, and send it from there to ${recipientAccount}.</p>`,
    verb: 'Get a new code',
    procedure: issue_program_social_challenge,
    args: () => ({ target_canonical_account: handle, target_regenerate: true }),
    tell: reply =>
      `<p>Send this from ${account} to ${recipientAccount}. It is shown only now.</p>
      <code>${(reply as { nonce: string }).nonce}</code>`,
  };
}

function findAgreement(db: Database, { id }: ProgramApplication): PartnerStep | undefined {
  const agreement = agreementOf(db, id);
  if (!agreement) return undefined;
  const document = identify(agreement);
  return {
    text: `<pre style="white-space: pre-wrap">${escapeText(agreement.content)}</pre>`,
    fields: '<p><label><input type="checkbox" required> I have read this agreement and accept it.</label></p>',
    verb: 'Accept',
    procedure: accept_program_contract,
    args: () => ({
      target_document_id: document.id,
      target_document_version: document.version,
      target_document_digest: document.digest,
      target_context_digest: document.contextDigest,
      target_approval_id: document.id,
      target_document_locale: document.locale,
      target_ui_locale: 'en',
      target_explicit_acceptance: true,
    }),
  };
}
