import type { LocalizedLegalTexts } from './localizedLegalTexts.ts';

export const legalTextsIt: LocalizedLegalTexts = {
  pledge: `## La nostra promessa

Corvela la facciamo insieme, e chi è qui promette quanto segue.

1. **Rispetto.** Tratto le persone come se fossimo faccia a faccia.
2. **Sicurezza.** Non minaccio, non spavento e non prendo di mira nessuno.
3. **Uguaglianza.** Non escludo nessuno per origine, fede, genere, orientamento o disabilità.
4. **Consenso.** Quando qualcuno dice no, mi fermo.
5. **Riservatezza.** Quello che mi viene confidato resta con me.
6. **Protezione dei minori.** Non taccio mai su ciò che fa male a un bambino.
7. **Onestà.** Non mi spaccio per altri e non diffondo ciò che so essere falso.
8. **Riconoscimento.** Nomino le persone di cui condivido il lavoro.
9. **Spazio per gli altri.** Non soffoco una conversazione e lascio parlare gli altri.
10. **Responsabilità.** Quando sbaglio, lo dico e rimedio.
11. **Solidarietà.** Mi accorgo di chi ha bisogno d’aiuto, e lo segnalo quando serve.`,

  guidelines: `## Tolleranza zero

Questi divieti valgono ovunque: nei profili, nei messaggi, nelle stanze vocali, nelle dirette e nei nomi delle community.

| N. | Vietato | Che cosa comprende |
|---|---|---|
| 1 | Abuso sui minori | Qualsiasi contenuto sessuale, adescamento o incoraggiamento |
| 2 | Minacce di violenza | Minacce a persone o gruppi e inviti alla violenza |
| 3 | Incitamento all’odio | Disumanizzare o escludere le persone per quello che sono |
| 4 | Contenuti intimi senza consenso | Immagini e registrazioni, reali o generate |
| 5 | Terrorismo | Organizzarlo, esaltarlo o finanziarlo |
| 6 | Tratta e sfruttamento | Organizzarli, pubblicizzarli o imporli |

**Le sanzioni** arrivano senza preavviso:
- il contenuto viene rimosso
- l’account viene chiuso
- i nuovi account della stessa persona vengono bloccati
- le autorità vengono informate quando occorre

**Le misure** stanno dalla parte di chi ha subito il danno:
- le sue segnalazioni vengono esaminate per prime
- chi segnala resta anonimo
- le prove si conservano solo finché servono
- vengono indicati i luoghi che offrono aiuto

## Moderazione con l’aiuto dell’IA

**Principio:** Sugli account delle persone decidono le persone. I sistemi automatici suggeriscono soltanto che cosa guardare per primo.

**Modalità di osservazione:** Per ora l’esame automatico serve solo a misurare; da solo non rimuove nulla e non punisce nessuno.

**Base giuridica:** L’esame si fonda sul legittimo interesse alla sicurezza delle persone. Puoi opporti a un esito basato unicamente su un’analisi automatica.`,

  privacy: `## Analisi automatica dei contenuti

Le immagini e i link caricati in luoghi pubblici possono essere analizzati per vedere se corrispondono a contenuti dannosi già noti. Il testo dei messaggi privati non viene analizzato.

Chi fornisce l’analisi **non riceve mai** il tuo nome, il tuo indirizzo email, le tue conversazioni o la tua lista di amici.

Se non c’è corrispondenza, non si conserva alcun risultato. Se c’è, la prova si conserva fino alla fine dell’esame e di un eventuale ricorso, per 180 giorni al massimo, salvo che la legge chieda di più.`,
};
