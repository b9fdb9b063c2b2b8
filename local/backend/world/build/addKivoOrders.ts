/*
 * Inserts a fixed list of paid orders, each joined with the details of its buyer and a time of
 * payment counted back from now. The order ids are random, so nothing else can refer to an order
 * by a known id.
 */
import type { Services } from '../../core/module.ts';
import { kivo_orders } from '../../modules/operator/finance/kivoOrders.ts';
import { hoursAgo } from '../hoursFromNow.ts';
import { idOf } from '../people.ts';

/** What people have paid for Kivo and no invoice has been issued for. */
export function addKivoOrders({ db }: Services): void {
  // Amounts are in minor units, so 29_940 stands for 299.40. The last column is hours since
  // payment: 190 is almost eight days ago. A buyer without a tax number has null.
  for (const [who, product_id, gross_minor, buyer_name, buyer_address, buyer_tax_identifier, hours] of [
    ['elif', 'KIVO_500', 29_940, 'Elif Işık', 'Moda Caddesi 14/3, 34710 Kadıköy, İstanbul', '10000000146', 190],
    [
      'emre',
      'KIVO_1000',
      57_000,
      'Emre Demir Kahve Ltd. Şti.',
      '“Eski Han”, Kemeraltı 7, 35250 İzmir',
      '1234567890',
      52,
    ],
    ['noor', 'KIVO_100', 6_600, 'Noor de Vries', 'Lindenau 5, 04177 Leipzig', null, 20],
    ['oskar', 'KIVO_750', 43_500, 'Oskar Lindqvist', 'Hafenstraße 2, 04177 Leipzig', null, 3],
  ] as const) {
    const buyer = { buyer_name, buyer_address, buyer_tax_identifier };
    const order = { order_id: crypto.randomUUID(), user_id: idOf(who), product_id, gross_minor, ...buyer };
    db(kivo_orders).insert({ ...order, paid_at: hoursAgo(hours), needs_review: who === 'oskar' });
  }
}
