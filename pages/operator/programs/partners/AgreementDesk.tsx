import { programAgreements } from '../programAgreements.ts';
import { AgreementPane } from './AgreementPane.tsx';
import { RootProgramOperationsView } from './RootProgramOperationsView.tsx';

/** With whom there is to be an agreement. */
export const AgreementDesk = () => (
  <RootProgramOperationsView desk="programContracts" list={programAgreements.list} Pane={AgreementPane} />
);
