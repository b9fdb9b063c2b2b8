import type { Translation } from '../../../catalogues/catalogue.ts';
import type { dubbing as english } from '../../en/late/dubbing.ts';

export const dubbing = {
  about:
    'Nagrywaj tylko własny głos. Corvela wysyła próbki do ElevenLabs, gdzie sprawdza się, czy głos należy do Ciebie, i szkoli model. Potrzeba co najmniej 30 minut. Każda transmisja wymaga osobnej zgody.',
  begin: 'Rozpocznij',
  challenge: 'Pobierz tekst weryfikacyjny',
  failed: 'Nie udało się wykonać tego kroku. Sprawdź dostęp do mikrofonu lub spróbuj ponownie.',
  language: 'Twój głos mówi po',
  notOpen: 'Dubbing nie jest jeszcze dla Ciebie dostępny.',
  read: 'Przeczytaj na głos własnym głosem tekst z obrazka.',
  ready: 'Twój głos jest gotowy do dubbingu.',
  record: 'Nagraj',
  refresh: 'Sprawdź stan',
  remove: 'Usuń mój głos',
  removeAsk: 'Usunąć model głosu i próbki?',
  send: 'Wyślij nagranie',
  stop: 'Zatrzymaj nagrywanie',
  title: 'Skonfiguruj swój głos do dubbingu',
  train: 'Wytrenuj głos',
} satisfies Translation<typeof english>;
