import { Showcase } from '#business/presentation/Showcase.tsx';
import { findVisible } from '#business/presentation/showcaseService.ts';
import type { OperatorDeskProps } from '../center/operatorDesks.ts';
import { SubmissionDesk } from '../deciding/SubmissionDesk.tsx';
import { presentationReviews } from './presentationReviews.ts';
import './PresentationDesk.css';

/** How businesses would like to present themselves, for those who look at it first. */
export const PresentationDesk = (desk: OperatorDeskProps) => (
  <SubmissionDesk
    {...desk}
    title="desk.showcases"
    service={presentationReviews}
    nameOf={({ organizationLabel }) => organizationLabel}
  >
    {({ content, referencedProducts }) => <Showcase {...findVisible(content, referencedProducts)} />}
  </SubmissionDesk>
);
