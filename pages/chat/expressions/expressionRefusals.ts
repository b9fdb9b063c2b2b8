import { createCopyTable } from '#i18n/copy/copyTable.ts';
import type { UiLanguageCode } from '#i18n/languages/uiLanguages.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';

/* The English texts are those that the services of emojis and stickers answer with. */
const copy = createCopyTable({
  emojiName: [
    'Use 2-32 letters, numbers, or underscores for the emoji name.',
    'Emojinin adı 2–32 harf, rakam ya da alt çizgiden oluşmalı.',
    'Der Name des Emojis braucht 2 bis 32 Buchstaben, Zahlen oder Unterstriche.',
    'Le nom de l’emoji doit compter de 2 à 32 lettres, chiffres ou tirets bas.',
    'El nombre del emoji debe tener de 2 a 32 letras, números o guiones bajos.',
    'Il nome dell’emoji deve avere da 2 a 32 lettere, numeri o trattini bassi.',
    'O nome do emoji precisa de 2 a 32 letras, números ou traços inferiores.',
    'De naam van de emoji heeft 2 tot 32 letters, cijfers of lage streepjes nodig.',
    'Nazwa emoji musi mieć od 2 do 32 liter, cyfr lub podkreśleń.',
    'В названии эмодзи должно быть от 2 до 32 латинских букв, цифр или подчёркиваний.',
  ],
  packName: [
    'Use 2-32 letters, numbers, or underscores for the pack name.',
    'Paketin adı 2–32 harf, rakam ya da alt çizgiden oluşmalı.',
    'Der Name des Pakets braucht 2 bis 32 Buchstaben, Zahlen oder Unterstriche.',
    'Le nom du pack doit compter de 2 à 32 lettres, chiffres ou tirets bas.',
    'El nombre del paquete debe tener de 2 a 32 letras, números o guiones bajos.',
    'Il nome del pacchetto deve avere da 2 a 32 lettere, numeri o trattini bassi.',
    'O nome do pacote precisa de 2 a 32 letras, números ou traços inferiores.',
    'De naam van het pakket heeft 2 tot 32 letters, cijfers of lage streepjes nodig.',
    'Nazwa zestawu musi mieć od 2 do 32 liter, cyfr lub podkreśleń.',
    'В названии набора должно быть от 2 до 32 латинских букв, цифр или подчёркиваний.',
  ],
  stickerName: [
    'Sticker name and title are required.',
    'Çıkartmanın bir adı ve bir başlığı olmalı.',
    'Der Sticker braucht einen Namen und einen Titel.',
    'Le sticker a besoin d’un nom et d’un titre.',
    'El sticker necesita un nombre y un título.',
    'Lo sticker ha bisogno di un nome e di un titolo.',
    'O autocolante precisa de um nome e de um título.',
    'De sticker heeft een naam en een titel nodig.',
    'Naklejka potrzebuje nazwy i tytułu.',
    'Стикеру нужны название и заголовок.',
  ],
  emojiTaken: [
    'Emoji names must be unique in this community.',
    'Bu toplulukta bu adda bir emoji zaten var.',
    'Ein Emoji mit diesem Namen gibt es hier schon.',
    'Un emoji porte déjà ce nom dans cette communauté.',
    'En esta comunidad ya hay un emoji con ese nombre.',
    'In questa community c’è già un’emoji con questo nome.',
    'Nesta comunidade já há um emoji com esse nome.',
    'In deze community is er al een emoji met die naam.',
    'W tej społeczności jest już emoji o tej nazwie.',
    'В этом сообществе уже есть эмодзи с таким названием.',
  ],
  packTaken: [
    'Pack names must be unique in this community.',
    'Bu toplulukta bu adda bir paket zaten var.',
    'Ein Paket mit diesem Namen gibt es hier schon.',
    'Un pack porte déjà ce nom dans cette communauté.',
    'En esta comunidad ya hay un paquete con ese nombre.',
    'In questa community c’è già un pacchetto con questo nome.',
    'Nesta comunidade já há um pacote com esse nome.',
    'In deze community is er al een pakket met die naam.',
    'W tej społeczności jest już zestaw o tej nazwie.',
    'В этом сообществе уже есть набор с таким названием.',
  ],
  stickerTaken: [
    'Sticker names must be unique in this community.',
    'Bu toplulukta bu adda bir çıkartma zaten var.',
    'Einen Sticker mit diesem Namen gibt es hier schon.',
    'Un sticker porte déjà ce nom dans cette communauté.',
    'En esta comunidad ya hay un sticker con ese nombre.',
    'In questa community c’è già uno sticker con questo nome.',
    'Nesta comunidade já há um autocolante com esse nome.',
    'In deze community is er al een sticker met die naam.',
    'W tej społeczności jest już naklejka o tej nazwie.',
    'В этом сообществе уже есть стикер с таким названием.',
  ],
  largeEmoji: [
    'Custom emoji images must be 512 KB or smaller.',
    'Emojinin görseli en fazla 512 KB olabilir.',
    'Das Bild eines Emojis darf höchstens 512 KB groß sein.',
    'L’image d’un emoji ne peut pas dépasser 512 Ko.',
    'La imagen de un emoji puede ocupar 512 KB como máximo.',
    'L’immagine di un’emoji può pesare al massimo 512 KB.',
    'A imagem de um emoji pode ter no máximo 512 KB.',
    'De afbeelding van een emoji mag hoogstens 512 KB groot zijn.',
    'Obraz emoji może mieć najwyżej 512 KB.',
    'Картинка эмодзи может весить не больше 512 КБ.',
  ],
  largeSticker: [
    'Sticker images must be 2 MB or smaller.',
    'Çıkartmanın görseli en fazla 2 MB olabilir.',
    'Das Bild eines Stickers darf höchstens 2 MB groß sein.',
    'L’image d’un sticker ne peut pas dépasser 2 Mo.',
    'La imagen de un sticker puede ocupar 2 MB como máximo.',
    'L’immagine di uno sticker può pesare al massimo 2 MB.',
    'A imagem de um autocolante pode ter no máximo 2 MB.',
    'De afbeelding van een sticker mag hoogstens 2 MB groot zijn.',
    'Obraz naklejki może mieć najwyżej 2 MB.',
    'Картинка стикера может весить не больше 2 МБ.',
  ],
});

const english = Object.entries(copy('en')) as [keyof ReturnType<typeof copy>, string][];

/** Why an emoji or a sticker was refused, in the reader's language. What is rarer is told in general words. */
export function translateExpressionRefusal(message: string, language: UiLanguageCode): string {
  if (language === 'en') return message;
  const [key] = english.find(([, text]) => text === message) ?? [];
  return key ? copy(language)[key] : createTranslator('common', language)('socialError.temporary');
}
