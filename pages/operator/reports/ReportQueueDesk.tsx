import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { CaseDesk } from './CaseDesk.tsx';
import { CasePane } from './CasePane.tsx';
import { reportReads } from './reportReads.ts';

/** What people say is wrong with products, to look up. Decisions have a desk of their own. */
export function ReportQueueDesk() {
  const { t } = useTranslation('reportDesks');
  return (
    <CaseDesk
      decidedAt="productReportReview/businessProductReportReviews"
      label={t('desk.reportQueue')}
      subject={{ label: t('field.reason'), render: ({ reason }) => <bdi>{reason}</bdi> }}
      productOf={({ productId }) => productId}
      list={reportReads.listProducts}
      renderPane={(reported, pane) => (
        <CasePane
          key={reported.reportId}
          {...pane}
          title={reported.reason}
          subject={reported.reason}
          reported={reported}
          productId={reported.productId}
          read={pages => reportReads.openProduct(reported, pages)}
        />
      )}
    />
  );
}
