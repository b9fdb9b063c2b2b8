import { currentTime, fail } from '../../../core/schema.ts';
import { foundBusiness } from '../../business/foundBusiness.ts';
import { business_applications } from '../../creator/applications.ts';
import { tellApplicant } from '../../creator/tellApplicant.ts';
import type { ReviewLane } from '../reviewLanes.ts';

const waiting = ['submitted', 'under_review', 'requires_information', 'identity_verification_required'];

export const businessApplicationsLane: ReviewLane = {
  permission: 'programs.review',
  rows: db =>
    db(business_applications)
      .where(({ status }) => waiting.includes(status))
      .map(({ id, company_name: title, about: detail, status, documents_reviewed, updated_at: updatedAt }) => ({
        id,
        title,
        detail,
        status,
        updatedAt,
        blockedEvidence: !documents_reviewed,
      })),
  decide({ db, me }, id, status) {
    const [application] = db(business_applications).update({ id }, { status, updated_at: currentTime() });
    const { user_id } = application!;
    if (user_id === me) fail('OWN_DECISION');
    if (status === 'under_review') return;
    if (status === 'approved') foundBusiness(db, application!);
    const news = status === 'approved' ? 'approved' : 'declined';
    tellApplicant(db, { user_id, program: 'business', news, application_id: id });
  },
};
