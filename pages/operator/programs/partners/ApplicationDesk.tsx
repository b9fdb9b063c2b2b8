import type { OperatorDeskProps } from '../../center/operatorDesks.ts';
import { programOperations } from '../programOperations.ts';
import { ProgramList } from './ProgramList.tsx';
import { ReviewPane } from './ReviewPane.tsx';

/** Who would like to work with the service, for those who read it first. */
export const ApplicationDesk = (access: OperatorDeskProps) => (
  <ProgramList {...access} desk="programApplications" list={programOperations.listReviews} Pane={ReviewPane} />
);
