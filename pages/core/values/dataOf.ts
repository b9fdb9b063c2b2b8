import type { ServiceResult } from './serviceResult.ts';

/** For tests: what a service answered. A refusal fails the test, and names its code. */
export function dataOf<Data>(answer: ServiceResult<Data>): Data {
  if (answer.ok) return answer.data;
  throw new Error(answer.error.code);
}
