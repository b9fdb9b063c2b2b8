import { programVerifications } from '../programVerifications.ts';
import { ProgramList } from './ProgramList.tsx';
import { VerificationPane } from './VerificationPane.tsx';

/** Who has yet to prove that an account is theirs. */
export const VerificationDesk = () => (
  <ProgramList desk="programSocialVerification" list={programVerifications.list} Pane={VerificationPane} />
);
