import { MyChannelSubscriptions } from '../subscriptions/MyChannelSubscriptions.tsx';
import { InvoiceList } from './InvoiceList.tsx';
import { KivoWalletCard } from './KivoWalletCard.tsx';

/** Everything about money between the person and the service. */
export const KivoWalletPage = () => (
  <>
    <KivoWalletCard />
    <MyChannelSubscriptions />
    <InvoiceList />
  </>
);
