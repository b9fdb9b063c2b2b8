import { createCopyTable } from '#i18n/copy/copyTable.ts';

/* The English texts are those that the branding service answers with. */
const copy = createCopyTable({
  wrongType: [
    'Choose a PNG, JPG, or WEBP image.',
    'PNG, JPG veya WEBP biçiminde bir görsel seç.',
    'Wähle ein Bild im Format PNG, JPG oder WEBP.',
    'Choisis une image PNG, JPG ou WEBP.',
    'Elige una imagen PNG, JPG o WEBP.',
    'Scegli un’immagine PNG, JPG o WEBP.',
    'Escolhe uma imagem PNG, JPG ou WEBP.',
    'Kies een PNG-, JPG- of WEBP-afbeelding.',
    'Wybierz obraz PNG, JPG lub WEBP.',
    'Выбери изображение PNG, JPG или WEBP.',
  ],
  largeIcon: [
    'Icons must be 2 MB or smaller.',
    'Simge en fazla 2 MB olabilir.',
    'Das Symbol darf höchstens 2 MB groß sein.',
    'L’icône ne peut pas dépasser 2 Mo.',
    'El icono puede ocupar 2 MB como máximo.',
    'L’icona può pesare al massimo 2 MB.',
    'O ícone pode ter no máximo 2 MB.',
    'Het icoon mag hoogstens 2 MB groot zijn.',
    'Ikona może mieć najwyżej 2 MB.',
    'Значок может весить не больше 2 МБ.',
  ],
  largeBanner: [
    'Banners must be 6 MB or smaller.',
    'Afiş en fazla 6 MB olabilir.',
    'Das Banner darf höchstens 6 MB groß sein.',
    'La bannière ne peut pas dépasser 6 Mo.',
    'El banner puede ocupar 6 MB como máximo.',
    'Il banner può pesare al massimo 6 MB.',
    'A faixa pode ter no máximo 6 MB.',
    'De banner mag hoogstens 6 MB groot zijn.',
    'Baner może mieć najwyżej 6 MB.',
    'Баннер может весить не больше 6 МБ.',
  ],
  lostIcon: [
    'Corvela could not upload the community icon.',
    'Topluluğun simgesi yüklenemedi.',
    'Das Symbol konnte nicht hochgeladen werden.',
    'L’icône n’a pas pu être envoyée.',
    'No se pudo subir el icono.',
    'Non è stato possibile caricare l’icona.',
    'Não foi possível carregar o ícone.',
    'Het icoon kon niet worden geüpload.',
    'Nie udało się przesłać ikony.',
    'Не удалось загрузить значок.',
  ],
  lostBanner: [
    'Corvela could not upload the community banner.',
    'Topluluğun afişi yüklenemedi.',
    'Das Banner konnte nicht hochgeladen werden.',
    'La bannière n’a pas pu être envoyée.',
    'No se pudo subir el banner.',
    'Non è stato possibile caricare il banner.',
    'Não foi possível carregar a faixa.',
    'De banner kon niet worden geüpload.',
    'Nie udało się przesłać banera.',
    'Не удалось загрузить баннер.',
  ],
});

const english = copy('en');
const keys = ['wrongType', 'largeIcon', 'largeBanner', 'lostIcon', 'lostBanner'] as const;

/** Why a picture was refused, in the reader's language. What is rarer stays English. */
export function translateImageRefusal(message: string, language: string): string {
  const key = keys.find(key => english[key] === message);
  return key ? copy(language)[key] : message;
}
