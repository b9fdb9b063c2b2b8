import { seed } from '../backend/core/module.ts';
import { operator_roles } from '../backend/modules/operator/operators.ts';
import { support_requests } from '../backend/modules/support/requests.ts';
import { idOf } from '../backend/world/people.ts';

const subjects = [
  'İşletme başvurum hakkında',
  'Hesabıma erişemiyorum',
  'Ürün bilgisi düzeltme talebi',
  'Topluluk üyeliği yardımı',
  'Bildirim ayarlarım',
  'Güvenlik doğrulaması',
];
const kinds = [
  { category: 'İş ortaklığı', priority: 'normal', status: 'open' },
  { category: 'Hesap', priority: 'high', status: 'pending' },
  { category: 'Ürün', priority: 'normal', status: 'resolved' },
] as const;
const message =
  'Merhaba, işletme başvurumun durumunu öğrenmek istiyorum. Bu içerik yerel arayüz kontrolü için hazırlanmış temsili bir taleptir.';

/** Whoever looks at the demo also runs its service, and finds the same six requests there each time. */
export const demoOperator = seed(({ db }) => {
  db(operator_roles).insert({ user_id: idOf('elif'), role_key: 'root_owner', granted_by: idOf('mira') });
  for (const [at, subject] of subjects.entries()) {
    db(support_requests).insert({
      ...kinds[at % kinds.length],
      id: `60000000-0000-4000-8000-${String(at + 1).padStart(12, '0')}`,
      user_id: idOf('mira'),
      subject,
      message,
    });
  }
});
