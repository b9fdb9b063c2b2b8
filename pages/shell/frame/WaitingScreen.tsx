import { Page } from '#ui/layout/Sheet.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import './WaitingScreen.css';

/** Holds the place of a screen whose code hasn't arrived, or of which nobody knows yet which it is. */
export const WaitingScreen = () => (
  <Page className="shell-waiting" aria-busy="true">
    <Skeleton rows={6} />
  </Page>
);
