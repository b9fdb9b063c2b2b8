import { createCopyTable } from '#i18n/copy/copyTable.ts';

/** What is said at an address that leads nowhere. */
export const routeCopy = createCopyTable({
  notFoundTitle: [
    'Nothing lives here',
    'Burada bir şey yok',
    'Hier ist nichts',
    'Il n’y a rien ici',
    'Aquí no hay nada',
    'Qui non c’è niente',
    'Aqui não há nada',
    'Hier is niets',
    'Tu nic nie ma',
    'Здесь ничего нет',
  ],
  notFoundBody: [
    'The address may have a typo, or its owner has moved it.',
    'Adreste yazım hatası olabilir ya da sahibi onu taşımış olabilir.',
    'Vielleicht steckt ein Tippfehler in der Adresse, oder sie ist umgezogen.',
    'L’adresse contient peut-être une faute de frappe, ou elle a changé.',
    'Puede que la dirección tenga una errata o que haya cambiado.',
    'Forse l’indirizzo contiene un errore, oppure è cambiato.',
    'O endereço pode ter uma gralha ou ter mudado.',
    'Misschien staat er een typfout in het adres, of is het verhuisd.',
    'W adresie może być literówka albo adres się zmienił.',
    'Возможно, в адресе опечатка или он изменился.',
  ],
  backHome: [
    ...(['Back home', 'Ana sayfaya dön', 'Zur Startseite', 'Retour à l’accueil', 'Volver al inicio'] as const),
    ...(['Torna alla home', 'Voltar ao início', 'Naar de startpagina', 'Wróć na start', 'На главную'] as const),
  ],
  openSearch: [
    ...(['Search', 'Ara', 'Suchen', 'Rechercher', 'Buscar'] as const),
    ...(['Cerca', 'Pesquisar', 'Zoeken', 'Szukaj', 'Искать'] as const),
  ],
});
