import type { LocalizedLegalTexts } from './localizedLegalTexts.ts';

export const legalTextsFr: LocalizedLegalTexts = {
  pledge: `## Notre engagement

Corvela, c’est nous qui la faisons ensemble, et toute personne présente ici promet ce qui suit.

1. **Respect.** Je traite les gens comme si nous étions face à face.
2. **Sécurité.** Je ne menace, n’effraie et ne prends pour cible personne.
3. **Égalité.** Je n’exclus personne pour son origine, sa foi, son genre, son orientation ou son handicap.
4. **Consentement.** Quand quelqu’un dit non, j’arrête.
5. **Discrétion.** Ce qu’on me confie reste avec moi.
6. **Protection des enfants.** Je ne me tais jamais devant ce qui fait du mal à un enfant.
7. **Honnêteté.** Je ne me fais pas passer pour quelqu’un d’autre et je ne diffuse rien que je sais faux.
8. **Reconnaissance.** Je cite les personnes dont je partage le travail.
9. **Place aux autres.** Je ne noie pas une conversation et je laisse parler les autres.
10. **Responsabilité.** Quand je me trompe, je le dis et je répare.
11. **Solidarité.** Je remarque qui a besoin d’aide, et je le signale quand il le faut.`,

  guidelines: `## Tolérance zéro

Ces interdictions valent partout : dans les profils, les messages, les salons vocaux, les directs et les noms de communautés.

| Nº | Interdit | Ce que cela couvre |
|---|---|---|
| 1 | Violences sur enfants | Tout contenu sexuel, toute approche ou incitation |
| 2 | Menaces de violence | Menaces contre des personnes ou des groupes, appels à la violence |
| 3 | Discours de haine | Déshumaniser ou exclure des gens pour ce qu’ils sont |
| 4 | Contenu intime sans consentement | Images et enregistrements, réels ou générés |
| 5 | Terrorisme | L’organiser, le glorifier ou le financer |
| 6 | Traite et exploitation | Les organiser, les proposer ou y contraindre |

**Les sanctions** tombent sans avertissement :
- le contenu est retiré
- le compte est fermé
- les nouveaux comptes de la même personne sont bloqués
- les autorités sont prévenues lorsque cela s’impose

**Les mesures** sont du côté des victimes :
- leurs signalements sont examinés en premier
- la personne qui signale reste anonyme
- les preuves ne sont gardées que si elles sont nécessaires
- les lieux où trouver de l’aide sont indiqués

## Modération assistée par IA

**Principe :** Ce sont des personnes qui décident du compte des personnes. Les systèmes automatiques suggèrent seulement ce qu’il faut regarder en premier.

**Mode d’observation :** L’examen automatique sert pour l’instant uniquement à mesurer ; de lui-même, il ne retire rien et ne punit personne.

**Base légale :** L’examen repose sur l’intérêt légitime qu’est la sécurité des personnes. Tu peux t’opposer à un résultat fondé uniquement sur une analyse automatique.`,

  privacy: `## Analyse automatique des contenus

Les images et les liens publiés dans des lieux ouverts à tous peuvent être analysés pour voir s’ils correspondent à des contenus nuisibles connus. Le texte des messages privés n’est pas analysé.

Le prestataire de l’analyse **ne reçoit jamais** ton nom, ton adresse e-mail, tes conversations ou ta liste d’amis.

Sans correspondance, aucun résultat n’est conservé. S’il y en a une, la preuve est gardée jusqu’à la fin de l’examen et d’un éventuel recours, 180 jours au plus, sauf si la loi exige davantage.`,
};
