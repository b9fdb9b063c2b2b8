import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { Page } from '#ui/layout/Sheet.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import './AudioPage.css';

/** Holds the place of an episode or a broadcast that was open last, until it is known whether it is still there. */
export const AwaitedPage = ({ label }: { label: string }) => (
  <Page label={label} aria-busy>
    <ScrollArea className="audio-page">
      <Skeleton />
    </ScrollArea>
  </Page>
);
