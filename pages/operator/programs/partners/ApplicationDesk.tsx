import { programOperations } from '../programOperations.ts';
import { ReviewPane } from './ReviewPane.tsx';
import { RootProgramOperationsView } from './RootProgramOperationsView.tsx';

/** Who would like to work with the service, for those who read it first. */
export const ApplicationDesk = () => (
  <RootProgramOperationsView desk="programApplications" list={programOperations.listReviews} Pane={ReviewPane} />
);
