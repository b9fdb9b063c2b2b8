import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { OperatorDeskProps } from '../../center/operatorDesks.ts';
import { programOperations } from '../programOperations.ts';
import { ProgramList } from './ProgramList.tsx';
import { ReviewPane } from './ReviewPane.tsx';

/** Who would like to work with the service, for those who read it first. */
export function ReviewDesk(desk: OperatorDeskProps) {
  const { t } = useTranslation('programs');
  return (
    <ProgramList
      label={t('desk.programApplications')}
      list={afterId => programOperations.listReviews(afterId)}
      checkAccess={desk.checkAccess}
      renderPane={(application, pane) => (
        <ReviewPane key={application.id} {...desk} {...pane} application={application} />
      )}
    />
  );
}
