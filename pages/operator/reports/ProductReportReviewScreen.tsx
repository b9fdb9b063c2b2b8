import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { sending } from '../center/sending.ts';
import { CaseDesk } from './CaseDesk.tsx';
import type { DecidedStatus } from './caseRecords.ts';
import { DecidingCasePane } from './DecidingCasePane.tsx';
import { productReportReview, sendProductDecision, toSeenProduct } from './productReportReviewService.ts';

/** What people say is wrong with products. */
export function ProductReportReviewScreen() {
  const { t } = useTranslation('reportDesks');
  const cases = useShell().use(productReportReview);
  return (
    <CaseDesk
      desk="productReports"
      label={t('title.productReports')}
      everyStatus={t('filter.all')}
      subject={{ label: t('field.reason'), render: ({ reason }) => <bdi>{reason}</bdi> }}
      productOf={({ productId }) => productId}
      list={cases.getQueue}
      renderPane={(reported, pane) => (
        <DecidingCasePane
          key={reported.reportId}
          {...pane}
          desk="productReports"
          title={reported.reason}
          factsTitle={t('facts.productReports')}
          subjectOf={() => reported.product?.name ?? reported.reason}
          reported={reported}
          productId={reported.productId}
          read={pages => cases.getContext(reported, pages)}
          hintAt={(_, decision) => t(`hint.${decision as DecidedStatus}`)}
          // A product is never offered to be hidden here.
          decide={(seen, decision, reason, requestId) =>
            sending(sendProductDecision, [toSeenProduct(seen), decision as DecidedStatus, reason, requestId])
          }
        />
      )}
    />
  );
}
