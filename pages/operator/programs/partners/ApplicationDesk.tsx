import { programOperations } from '../programOperations.ts';
import { ProgramList } from './ProgramList.tsx';
import { ReviewPane } from './ReviewPane.tsx';

/** Who would like to work with the service, for those who read it first. */
export const ApplicationDesk = () => (
  <ProgramList desk="programApplications" list={programOperations.listReviews} Pane={ReviewPane} />
);
