import { programOperations } from '../programOperations.ts';
import { NegotiationPane } from './NegotiationPane.tsx';
import { ProgramList } from './ProgramList.tsx';

/** With whom the terms are being talked about. */
export const NegotiationDesk = () => (
  <ProgramList desk="programNegotiations" list={programOperations.listNegotiations} Pane={NegotiationPane} />
);
