import type { LocalizedLegalTexts } from './localizedLegalTexts.ts';

export const legalTextsDe: LocalizedLegalTexts = {
  pledge: `## Unser Versprechen

Corvela entsteht durch uns alle, und wer hier ist, verspricht das Folgende.

1. **Respekt.** Ich begegne Menschen so, als säßen wir uns gegenüber.
2. **Sicherheit.** Ich bedrohe niemanden, mache niemandem Angst und stelle niemanden an den Pranger.
3. **Gleichheit.** Ich schließe niemanden aus wegen Herkunft, Glauben, Geschlecht, Orientierung oder Behinderung.
4. **Einverständnis.** Wenn jemand Nein sagt, höre ich auf.
5. **Vertraulichkeit.** Was mir jemand anvertraut, bleibt bei mir.
6. **Schutz von Kindern.** Ich schweige nie zu etwas, das einem Kind schadet.
7. **Ehrlichkeit.** Ich gebe mich nicht für andere aus und verbreite nichts, von dem ich weiß, dass es falsch ist.
8. **Anerkennung.** Ich nenne die Menschen, deren Arbeit ich teile.
9. **Platz für andere.** Ich überrolle kein Gespräch und lasse andere zu Wort kommen.
10. **Verantwortung.** Wenn ich etwas falsch mache, gebe ich es zu und bringe es in Ordnung.
11. **Zusammenhalt.** Ich sehe, wer Hilfe braucht, und melde es, wenn es nötig ist.`,

  guidelines: `## Null Toleranz

Diese Verbote gelten überall: in Profilen, Nachrichten, Sprachräumen, Streams und den Namen von Communitys.

| Nr. | Verboten | Was darunter fällt |
|---|---|---|
| 1 | Missbrauch von Kindern | Jeder sexuelle Inhalt, Anbahnung und Ermutigung dazu |
| 2 | Androhung von Gewalt | Drohungen gegen Menschen oder Gruppen und Aufrufe zu Gewalt |
| 3 | Hassrede | Menschen herabwürdigen oder ausschließen, weil sie sind, wer sie sind |
| 4 | Intime Inhalte ohne Einverständnis | Echte oder erzeugte Bilder und Aufnahmen |
| 5 | Terrorismus | Organisieren, Verherrlichen oder Finanzieren |
| 6 | Menschenhandel und Ausbeutung | Vermitteln, Anbieten oder Erzwingen |

**Folgen** kommen ohne Vorwarnung:
- der Inhalt wird entfernt
- das Konto wird geschlossen
- neue Konten derselben Person werden gesperrt
- die Behörden erfahren davon, wo es geboten ist

**Maßnahmen** stehen auf der Seite derer, denen geschadet wurde:
- ihre Meldungen werden zuerst geprüft
- wer meldet, bleibt ungenannt
- Beweise werden nur aufbewahrt, soweit sie nötig sind
- Anlaufstellen für Hilfe werden gezeigt

## Moderation mit Hilfe von KI

**Grundsatz:** Über die Konten von Menschen entscheiden Menschen. Automatische Systeme schlagen nur vor, was zuerst geprüft werden sollte.

**Probebetrieb:** Die automatische Prüfung läuft zurzeit nur, um zu messen; von sich aus entfernt sie nichts und bestraft niemanden.

**Rechtsgrundlage:** Die Prüfung beruht auf dem berechtigten Interesse an der Sicherheit der Menschen. Einem Ergebnis, das allein auf automatischer Auswertung beruht, kannst du widersprechen.`,

  privacy: `## Automatische Prüfung von Inhalten

Bilder und Links, die an öffentlichen Orten hochgeladen werden, können darauf geprüft werden, ob sie bekannten schädlichen Inhalten gleichen. Der Text privater Nachrichten wird nicht geprüft.

Wer die Prüfung anbietet, **erhält niemals** deinen Namen, deine E-Mail-Adresse, deine Unterhaltungen oder deine Freundesliste.

Ohne Treffer wird kein Ergebnis gespeichert. Mit einem Treffer werden die Beweise aufbewahrt, bis Prüfung und Einspruch abgeschlossen sind, höchstens 180 Tage, sofern das Gesetz nicht mehr verlangt.`,
};
