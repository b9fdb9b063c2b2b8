import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { OperatorDeskProps } from '../../center/operatorDesks.ts';
import { programOperations } from '../programOperations.ts';
import { NegotiationPane } from './NegotiationPane.tsx';
import { ProgramList } from './ProgramList.tsx';

/** With whom the terms are being talked about. */
export function NegotiationDesk(desk: OperatorDeskProps) {
  const { t } = useTranslation('programs');
  return (
    <ProgramList
      label={t('desk.programNegotiations')}
      list={afterId => programOperations.listNegotiations(afterId)}
      checkAccess={desk.checkAccess}
      renderPane={(application, pane) => (
        <NegotiationPane key={application.id} {...desk} {...pane} application={application} />
      )}
    />
  );
}
