import type { FastifyInstance } from 'fastify';
import { parseLanguageCode, translate } from '../catalogue/translations';
import type { RanchStore } from '../store/ranchStore';
import { createHtmlPage } from './htmlPage';

const CATEGORIES = [
  {
    categoryTitle: 'MobileKnowledgeBase',
    combinedCategories: ['AnimalsTutorials', 'GroupsTutorial', 'ReportsTutorials'],
    tutorials: [
      {
        title: 'How to add an animal',
        text: 'In the cattle list, press the plus sign. Enter the ear tag, the type and what else you know, and save.',
        categories: ['AnimalsTutorials'],
      },
      {
        title: 'How to record a weaning',
        text: 'Choose the weaning among the activities, then the calves. Enter what they weigh, and save.',
        categories: ['AnimalsTutorials'],
      },
      {
        title: 'How to move a group',
        text: 'Choose the movement among the activities. The filter finds the animals of a group: choose them all, then the new place, and save.',
        categories: ['GroupsTutorial'],
      },
      {
        title: 'How to download a report',
        text: 'Open the reports in the menu and choose one. The spreadsheet comes at once, the PDF as soon as it is written.',
        categories: ['ReportsTutorials'],
      },
    ],
  },
  {
    categoryTitle: 'WebKnowledgeBase',
    combinedCategories: ['ReportsTutorials'],
    tutorials: [
      {
        title: 'How to filter a report',
        text: 'Download it as a spreadsheet. The program that opens it can sort and filter its columns.',
        categories: ['ReportsTutorials'],
      },
    ],
  },
];

const tutorialId = (tab: number, index: number) => 100 * (tab + 1) + index;

/** Returns the tutorials that the app lists. Each tutorial contains the URL of its web page. */
export const listTutorials = (ranch: RanchStore, apiUrl: string) =>
  CATEGORIES.map(({ tutorials, ...category }, tab) => ({
    ...category,
    videos: tutorials.map(({ title, categories }, index) => ({
      id: tutorialId(tab, index),
      title: ranch.translate(title),
      categories,
      videoUrl: `${apiUrl}/tutorials/${tutorialId(tab, index)}`,
    })),
  }));

export const serveTutorialPages = (app: FastifyInstance) => {
  const pages = new Map(
    CATEGORIES.flatMap(({ tutorials }, tab) =>
      tutorials.map((tutorial, index) => [String(tutorialId(tab, index)), tutorial] as const),
    ),
  );
  app.get<{ Params: { id: string } }>('/api/tutorials/:id', async ({ params, headers }, reply) => {
    const tutorial = pages.get(params.id);
    if (!tutorial) return reply.code(404).send();
    const locale = headers['accept-language'];
    const [title, text] = [translate(locale, tutorial.title), translate(locale, tutorial.text)];
    return reply
      .type('text/html; charset=utf-8')
      .send(createHtmlPage({ title, text, language: parseLanguageCode(locale) }));
  });
};
