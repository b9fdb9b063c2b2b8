import { deskLists } from '../center/deskLists.ts';
import type { OperatorDesk } from '../center/operatorDesks.ts';
import { programOperations } from './programOperations.ts';

const desksOf: Readonly<Record<string, readonly string[]>> = {
  'programs.review': ['creatorApplications', 'programApplications', 'planning'],
  'programs.negotiate': ['programNegotiations'],
  'programs.verify_social': ['programSocialVerification'],
  'programs.approve_contract': ['programContracts'],
};

/** The desks that the person may open, by what they may do about applications. */
export const admitToPrograms: OperatorDesk['admit'] = async () => {
  const answer = await deskLists.read('permissions', programOperations.readPermissions);
  if (!answer.ok) return answer;
  const { data: permissions, until } = answer.data;
  return { ok: true, data: { data: { open: permissions.flatMap(permission => desksOf[permission] ?? []) }, until } };
};
