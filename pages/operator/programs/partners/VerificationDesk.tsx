import type { OperatorDeskProps } from '../../center/operatorDesks.ts';
import { programVerifications } from '../programVerifications.ts';
import { ProgramList } from './ProgramList.tsx';
import { VerificationPane } from './VerificationPane.tsx';

/** Who has yet to prove that an account is theirs. */
export const VerificationDesk = (access: OperatorDeskProps) => (
  <ProgramList {...access} desk="programSocialVerification" list={programVerifications.list} Pane={VerificationPane} />
);
