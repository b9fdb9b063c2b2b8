import { useState } from 'react';
import { offerDownload } from '#core/download/offerDownload.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { createMoneyFormat } from '#i18n/translation/createMoneyFormat.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { accountCenterLinks } from '#shell/links/accountCenterLinks.ts';
import { openOutside } from '#shell/links/openOutside.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { downloadInvoicePdf, type Invoice, listMyInvoices } from './myInvoices.ts';

/** What the person has paid, each with its document. */
export function InvoiceList() {
  const { t, locale } = useSettingsTranslation();
  const { userId } = useShell();
  const invoices = useLoaded(userId, () => listMyInvoices(userId));
  const [saving, setSaving] = useState<string>();
  const lira = createMoneyFormat('TRY', locale, true);

  async function save({ orderId, number }: Invoice) {
    setSaving(orderId);
    const answer = await downloadInvoicePdf(userId, orderId);
    setSaving(undefined);
    if (answer.ok) offerDownload(`${number}.pdf`, answer.data, 'application/pdf');
    else pushFailure(answer.error);
  }
  return (
    <section>
      <h3>{t('subscriptions.invoices')}</h3>
      <WhenLoaded loaded={invoices} skeleton={<Skeleton rows={2} />} empty={<p>{t('subscriptions.noInvoices')}</p>}>
        {all =>
          all.map(invoice => (
            <SettingRow
              key={invoice.orderId}
              label={invoice.number}
              hint={`${dateTimeService.formatEventDay(invoice.issuedAt)} · ${lira.write(invoice.grossMinor)}`}
              control={
                <Button
                  icon="download"
                  aria-label={`${t('subscriptions.download')} ${invoice.number} PDF`}
                  busy={saving === invoice.orderId}
                  disabled={saving !== undefined}
                  onClick={() => void save(invoice)}
                >
                  PDF
                </Button>
              }
            />
          ))
        }
      </WhenLoaded>
      <Button icon="externalLink" onClick={() => void openOutside(accountCenterLinks.billingForLocale(locale, true))}>
        {t('subscriptions.openCenter')}
      </Button>
    </section>
  );
}
