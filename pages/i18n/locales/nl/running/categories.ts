import type { Translation } from '../../../catalogues/catalogue.ts';
import type { categories as english } from '../../en/running/categories.ts';

export const categories = {
  add: 'Categorie maken',
  'archive.body': 'De producten verdwijnen uit dit concept. Je pagina blijft zoals ze is tot je opnieuw publiceert.',
  'archive.confirm': 'Archiveren aan concept toevoegen',
  'archive.title': 'Deze categorie voorbereiden om te archiveren?',
  'archive.verb': 'Archiveren',
  capacity:
    'Verschillende producten in het concept en behouden profielkoppelingen nemen samen hoogstens 6 plaatsen in.',
  'categoryRead.BUSINESS_VERIFICATION_REQUIRED': 'De categorieën van dit bedrijf zijn nu niet beschikbaar.',
  'categoryRead.INVALID_RESPONSE':
    'De actie is niet gelukt. Je concept blijft bewaard; kijk het na en probeer het opnieuw.',
  'categoryRead.PERMISSION_DENIED': 'De categorieën van dit bedrijf zijn nu niet beschikbaar.',
  'categoryRefusal.BUSINESS_VERIFICATION_REQUIRED': 'De categorieën van dit bedrijf zijn nu niet beschikbaar.',
  'categoryRefusal.CATEGORY_CAPACITY_EXCEEDED': 'In deze categorie is geen plaats meer.',
  'categoryRefusal.CATEGORY_SLOT_OCCUPIED':
    'Deze categorie of plaats is gewijzigd. Kies haar opnieuw in de actuele lijst.',
  'categoryRefusal.INVALID_RESPONSE':
    'Of het is opgeslagen, is niet bevestigd. Probeer precies deze wijziging opnieuw voordat je aan een andere begint.',
  'categoryRefusal.NETWORK':
    'Of het is opgeslagen, is niet bevestigd. Probeer precies deze wijziging opnieuw voordat je aan een andere begint.',
  'categoryRefusal.PERMISSION_DENIED': 'De categorieën van dit bedrijf zijn nu niet beschikbaar.',
  'categoryRefusal.SUGGESTIONS_REFUSED':
    'De suggesties konden niet worden toegevoegd. Bekijk de categorieën en de vrije plaatsen.',
  'categoryRefusal.VALIDATION_ERROR': 'Controleer de naam en de korte naam van de categorie.',
  'categoryRefusal.VERSION_CONFLICT': 'Deze categorie of plaats is gewijzigd. Kies haar opnieuw in de actuele lijst.',
  changed: 'Wijzigingen nog niet ingediend',
  choose: 'Producten kiezen',
  current: 'Huidige publicatie op het profiel',
  'current.none': 'Nog geen categorieën gepubliceerd',
  edit: 'Categorie bewerken',
  empty: 'Nog geen categorieën',
  heading: 'Categorieën van je bedrijf',
  hint: 'Orden je producten zoals je bedrijf werkt.',
  history: 'Eerdere beoordelingen',
  'history.latest': 'De laatste 25 inzendingen worden getoond.',
  kept: 'Profielkoppeling behouden',
  missing: 'Geen productinformatie beschikbaar',
  moreAria: 'Meer voor {{name}}',
  name: 'Naam van de categorie',
  'new': 'Nieuwe categorie',
  outdated: 'Het concept is na het indienen gewijzigd. De nieuwe indeling moet zelf worden beoordeeld.',
  overtaken: 'Ingehaald door latere wijzigingen',
  places: '{{count}} / {{most}} productplaatsen',
  'publicationRead.BUSINESS_VERIFICATION_REQUIRED': 'De publicatiegegevens van dit bedrijf zijn nu niet beschikbaar.',
  'publicationRead.INVALID_RESPONSE': 'De actie is niet gelukt. Vernieuw de gegevens voordat je het opnieuw probeert.',
  'publicationRead.PERMISSION_DENIED': 'De publicatiegegevens van dit bedrijf zijn nu niet beschikbaar.',
  'publicationRefusal.BUSINESS_VERIFICATION_REQUIRED':
    'De publicatiegegevens van dit bedrijf zijn nu niet beschikbaar.',
  'publicationRefusal.INVALID_RESPONSE':
    'Het resultaat is niet bevestigd. Probeer precies deze actie opnieuw voordat je aan een andere begint.',
  'publicationRefusal.NETWORK':
    'Het resultaat is niet bevestigd. Probeer precies deze actie opnieuw voordat je aan een andere begint.',
  'publicationRefusal.PERMISSION_DENIED': 'De publicatiegegevens van dit bedrijf zijn nu niet beschikbaar.',
  'publicationRefusal.REVIEW_REQUIRED':
    'Het concept is na het indienen gewijzigd. De nieuwe indeling moet zelf worden beoordeeld.',
  'publicationRefusal.VERSION_CONFLICT':
    'De actie is niet gelukt. Vernieuw de gegevens voordat je het opnieuw probeert.',
  'publish.body':
    'De beoordeelde indeling van categorieën en producten gaat in één keer in. De publicatie van producten en advertentierechten staan daar los van.',
  'publish.confirm': 'Publicatie bevestigen',
  'publish.question': 'Deze goedgekeurde versie op je pagina zetten?',
  'publish.verb': 'Deze versie publiceren',
  'publishing.separate':
    'Beoordeling en publicatie zijn aparte stappen. Een goedgekeurde versie verandert het profiel pas als je haar publiceert.',
  'publishing.title': 'Publicatie op het profiel',
  'retry.action': 'Dezelfde actie opnieuw',
  'retry.request': 'Hetzelfde verzoek opnieuw',
  'retry.save': 'Opnieuw opslaan',
  'review.changed': 'Het concept is na het indienen gewijzigd. Over deze versie kan niemand meer beslissen.',
  'review.closed': 'Over deze versie kan nu niemand beslissen.',
  'review.draft': 'Conceptversie',
  'review.empty': 'Deze versie heeft geen categorieën. Als ze wordt gepubliceerd, verdwijnen de vorige.',
  'review.intro': 'Beoordeel precies de ingediende versie: de categorieën van het bedrijf en de producten erin.',
  'review.notPublic': 'Niet openbaar',
  'review.products': '{{count}} / {{most}} producten',
  'review.scope':
    'Dit besluit gaat alleen over deze indeling. Over het profiel, de producten en reclame wordt apart beslist.',
  'review.slot': 'Vak {{number}}',
  'review.snapshot': 'Ingediende categorie-indeling',
  'review.status': 'Huidige status',
  'review.status.approved': 'Goedgekeurd',
  'review.status.rejected': 'Wijzigingen gevraagd',
  'review.status.submitted': 'In beoordeling',
  revision: 'Versie {{number}}',
  save: 'Wijziging opslaan',
  slug: 'Korte naam',
  slugHelp: 'Gebruik kleine letters, cijfers, streepjes of onderstrepingstekens.',
  slugTaken: 'Een andere categorie heeft deze korte naam al.',
  'submit.body':
    'Indienen keurt geen producten goed en publiceert geen profiel. Corvela beoordeelt deze indeling apart.',
  'submit.confirm': 'Indienen bevestigen',
  'submit.question': 'Dit opgeslagen concept ter beoordeling indienen?',
  'suggest.agree': 'Ik heb deze gegevens gecontroleerd. Ze mogen voor voorstellen worden gebruikt.',
  'suggest.cancel': 'Voorbereiding annuleren',
  'suggest.cancelBody':
    'Annuleren kan zolang de voorbereiding niet is begonnen. Later kun je opnieuw suggesties vragen.',
  'suggest.cancelled': 'De vorige voorbereiding is geannuleerd. Controleer je gegevens en begin opnieuw.',
  'suggest.cancelTitle': 'Voorbereiding van categorieën annuleren?',
  'suggest.confirmCancel': 'Aanvraag annuleren',
  'suggest.country': 'Land (optioneel)',
  'suggest.description': 'Beschrijf je bedrijf',
  'suggest.descriptionHelp': 'Leg uit wat je doet, voor wie, en wat je bedrijf onderscheidt.',
  'suggest.example': 'Lokaal testvoorbeeld. Deze suggestie komt niet van de echte AI-dienst.',
  'suggest.full': 'Vrije plaatsen: {{count}}. Kies er niet meer.',
  'suggest.industry': 'Branche',
  'suggest.intro':
    'Beschrijf wat jullie doen en laat AI de eerste categorieën voorstellen. Pas de voorstellen aan en kies welke je wilt.',
  'suggest.invalid': 'Controleer de namen en korte namen van categorieën. Elke korte naam moet uniek zijn.',
  'suggest.keep': 'Doorgaan met voorbereiden',
  'suggest.name': 'Naam van het bedrijf',
  'suggest.privacy': 'Alleen wat je hier invult, wordt gebruikt.',
  'suggest.products': 'Producten en diensten',
  'suggest.productsHelp': 'Geef voorbeelden van wat je verkoopt of aanbiedt.',
  'suggest.queued': 'Je categoriesuggestie wacht op voorbereiding.',
  'suggest.result': 'Je categorievoorstellen',
  'suggest.resultHelp': 'Pas namen en korte namen aan en kies daarna de categorieën die je wilt.',
  'suggest.selected': 'Gekozen categorieën: {{count}}',
  'suggest.slots': 'De gekozen categorieën komen als concept op de vrije plaatsen.',
  'suggest.take': 'Aan het concept toevoegen',
  'suggest.title': 'Categorieën voor je bedrijf',
  'suggest.unclear': 'Nog te verduidelijken',
  'suggest.verb': 'Categorieën laten voorstellen',
  'suggest.working': 'Je voorstel wordt voorbereid.',
  'suggestionRefusal.INVALID_RESPONSE':
    'De actie is niet gelukt. Je gegevens blijven bewaard; kijk opnieuw naar de status.',
  'suggestionRefusal.PRODUCER_NOT_CONFIGURED':
    'Categorievoorstellen met AI zijn nu niet beschikbaar. Je gegevens blijven bewaard; je kunt categorieën zelf indelen.',
  'suggestionRequest.INVALID_INPUT':
    'De actie is niet gelukt. Je gegevens blijven bewaard; kijk opnieuw naar de status.',
  'suggestionRequest.INVALID_RESPONSE':
    'Het resultaat van je verzoek is nog niet bevestigd. Probeer hetzelfde verzoek opnieuw om verder te gaan.',
  'suggestionRequest.NETWORK':
    'Het resultaat van je verzoek is nog niet bevestigd. Probeer hetzelfde verzoek opnieuw om verder te gaan.',
  'suggestionRequest.PRODUCER_NOT_CONFIGURED':
    'Categorievoorstellen met AI zijn nu niet beschikbaar. Je gegevens blijven bewaard; je kunt categorieën zelf indelen.',
  'suggestionRequest.VERSION_CONFLICT':
    'De actie is niet gelukt. Je gegevens blijven bewaard; kijk opnieuw naar de status.',
  title: 'Categorieën',
  unlisted: 'De producten om uit te kiezen zijn niet beschikbaar.',
  view: 'Pagina bekijken',
} satisfies Translation<typeof english>;
