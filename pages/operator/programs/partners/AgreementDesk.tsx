import { programAgreements } from '../programAgreements.ts';
import { AgreementPane } from './AgreementPane.tsx';
import { ProgramList } from './ProgramList.tsx';

/** With whom there is to be an agreement. */
export const AgreementDesk = () => (
  <ProgramList desk="programContracts" list={programAgreements.list} Pane={AgreementPane} />
);
