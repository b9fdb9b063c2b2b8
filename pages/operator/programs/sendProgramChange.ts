import type { ServiceResult } from '#core/values/serviceResult.ts';
import { type SendDecision, type Sending, sending } from '../center/sending.ts';
import { programAgreements } from './programAgreements.ts';
import { programOperations } from './programOperations.ts';
import { programVerifications } from './programVerifications.ts';

const changes = {
  startReview: programOperations.startReview,
  decide: programOperations.reviewApplication,
  createOffer: programOperations.createOffer,
  acceptOffer: programOperations.acceptOffer,
  reopenTerms: programOperations.reopenTerms,
  verify: programVerifications.verifySocialChallenge,
  requestAgreement: programAgreements.requestContractDraft,
  reviewAgreement: programAgreements.reviewContract,
};
type Changes = typeof changes;
type Name = keyof Changes;

interface ProgramWish {
  readonly change: Name;
  readonly given: Parameters<Changes[Name]>;
}

export const sendProgramChange: SendDecision<ProgramWish> = ({ change, given }) =>
  (changes[change] as (...given: ProgramWish['given']) => Promise<ServiceResult>)(...given);

/** What is done about a partner's application. */
export const programChange = <Change extends Name>(change: Change, ...given: Parameters<Changes[Change]>): Sending =>
  sending(sendProgramChange, { change, given });
