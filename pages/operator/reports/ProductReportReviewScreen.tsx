import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { sending } from '../center/sending.ts';
import { CaseDesk } from './CaseDesk.tsx';
import { CasePane } from './CasePane.tsx';
import { type DecidedStatus, toSeenCase } from './caseRecords.ts';
import { productReportReviewService, sendProductDecision } from './productReportReviewService.ts';

/** What people say is wrong with products. */
export function ProductReportReviewScreen() {
  const { t } = useTranslation('reportDesks');
  return (
    <CaseDesk
      label={t('desk.productReports')}
      subject={{ label: t('field.reason'), render: ({ reason }) => <bdi>{reason}</bdi> }}
      productOf={({ productId }) => productId}
      list={productReportReviewService.getQueue}
      renderPane={(reported, pane) => (
        <CasePane
          key={reported.reportId}
          {...pane}
          title={reported.reason}
          subject={reported.product?.name ?? reported.reason}
          reported={reported}
          productId={reported.productId}
          read={pages => productReportReviewService.open(reported, pages)}
          hintAt={(_, decision) => t(`hint.${decision as DecidedStatus}`)}
          // A product is never offered to be hidden here.
          decide={(seen, decision, reason, requestId) =>
            sending(sendProductDecision, [toSeenCase(seen), decision as DecidedStatus, reason, requestId])
          }
        />
      )}
    />
  );
}
