import type { Field } from '#core/values/replyFields.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

const notRecorded = failure('NOT_RECORDED', 'The backend did not record a decision, and gave no reason.');

/** The backend answers `true` once a decision is recorded, and anything else when it isn't. */
export const verdict: Field<boolean> = value => value === true;

export const takeVerdict = (answer: ServiceResult<boolean>): ServiceResult =>
  answer.ok && !answer.data ? notRecorded : answer;
