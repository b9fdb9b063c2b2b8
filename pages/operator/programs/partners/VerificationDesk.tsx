import { programVerifications } from '../programVerifications.ts';
import { RootProgramOperationsView } from './RootProgramOperationsView.tsx';
import { VerificationPane } from './VerificationPane.tsx';

/** Who has yet to prove that an account is theirs. */
export const VerificationDesk = () => (
  <RootProgramOperationsView
    desk="programSocialVerification"
    list={programVerifications.list}
    Pane={VerificationPane}
  />
);
