import type { ReactNode } from 'react';
import { PageHeader } from '#ui/layout/PageHeader.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { Page } from '#ui/layout/Sheet.tsx';
import { HeadingLift } from '#ui/lists/headingLift.ts';
import './AudioPage.css';

interface AudioPageProps {
  title: string;
  /** What the part is for, beside its title. */
  hint?: string | undefined;
  actions?: ReactNode;
  children: ReactNode;
}

/** One part of a podcast or a station. */
export const AudioPage = ({ title, hint, actions, children }: AudioPageProps) => (
  <Page label={title}>
    <PageHeader title={title} subtitle={hint} actions={actions} />
    <ScrollArea key={title} className="audio-page">
      <HeadingLift value={1}>{children}</HeadingLift>
    </ScrollArea>
  </Page>
);
