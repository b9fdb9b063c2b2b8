import type { Translation } from '../../catalogues/catalogue.ts';
import type { questions as english } from '../en/questions.ts';

export const questions = {
  answer: 'İşletme yanıtın',
  answers: 'Tüm yanıtlar: {{count}}',
  businessAnswers: 'İşletme yanıtları: {{count}}',
  'confirm.body': 'Bu yanıt, seçilen sorunun altında işletmen adına görünecek.',
  'confirm.keep': 'Düzenlemeye devam et',
  'confirm.title': 'Bu yanıt yayımlansın mı?',
  'confirm.verb': 'Yanıtı yayımla',
  empty: 'Bu listede soru yok.',
  filter: 'Göster',
  help: 'Yanıtın işletme adına herkese açık olarak yayımlanır.',
  'inboxRefusal.PERMISSION_DENIED': 'Bu işletme adına yanıtlama yetkin doğrulanamadı.',
  next: 'Sonraki sorular',
  older: 'Ürünün önceki bir sürümü hakkında soruldu',
  open: 'Yanıtla',
  placeholder: 'Ürün bilgilerine dayanan açık bir yanıt yaz…',
  product: 'Ürünü aç',
  publish: 'İşletme yanıtını yayımla',
  'state.all': 'Tüm sorular',
  'state.answered': 'İşletme yanıtladı',
  'state.unanswered': 'İşletme yanıtı bekliyor',
  title: 'Ürün soruları',
  variant: 'Belirli bir ürün seçeneği hakkında soruldu',
} satisfies Translation<typeof english>;
