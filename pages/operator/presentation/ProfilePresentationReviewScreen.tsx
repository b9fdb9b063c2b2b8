import { Showcase } from '#business/presentation/Showcase.tsx';
import { buildProfilePresentationModel } from '#business/presentation/showcaseService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { sending } from '../center/sending.ts';
import { SubmissionDesk } from '../deciding/SubmissionDesk.tsx';
import { presentationReviewService, sendPresentationDecision } from './presentationReviewService.ts';
import './ProfilePresentationReviewScreen.css';

/** How businesses would like to present themselves, for those who look at it first. */
export function ProfilePresentationReviewScreen() {
  const { t } = useTranslation('productReview');
  return (
    <SubmissionDesk
      title="desk.showcases"
      explainBlocked={({ status }) => (status === 'submitted' ? t('showcaseBlocked') : undefined)}
      service={presentationReviewService}
      decide={({ organizationId, revisionId, snapshotHash, contextDigest }, ...wish) =>
        sending(sendPresentationDecision, [{ organizationId, revisionId, snapshotHash, contextDigest }, ...wish])
      }
      recorded={decision => t(`showcase.${decision}`)}
      nameOf={({ organizationLabel }) => organizationLabel}
    >
      {({ content, referencedProducts }) => (
        <Showcase {...buildProfilePresentationModel(content, referencedProducts)} />
      )}
    </SubmissionDesk>
  );
}
