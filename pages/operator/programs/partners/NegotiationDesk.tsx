import { programOperations } from '../programOperations.ts';
import { NegotiationPane } from './NegotiationPane.tsx';
import { RootProgramOperationsView } from './RootProgramOperationsView.tsx';

/** With whom the terms are being talked about. */
export const NegotiationDesk = () => (
  <RootProgramOperationsView
    desk="programNegotiations"
    list={programOperations.listNegotiations}
    Pane={NegotiationPane}
  />
);
