import { z } from 'zod';
import { defineGet, definePost } from '../http/endpoint';
import { badRequest } from '../http/response';
import { text } from '../http/valueSchemas';

/** Why people leave, as keys of the application's texts. */
const LEAVING = {
  ApplicationIsConfusing: [
    'HowToUpdateInformationOfAnimals',
    'HowToViewAllAnimalsInformation',
    'FacedIssuesWhileAddingAnimals',
  ],
  MissingFeatures: [
    'WantToBulkImportCattles',
    'AddDuplicateEarTags',
    'ExportCattleInfo',
    'WantToViewReport',
  ],
  ActivitiesNotRelevant: [
    'DifferentActivitiesIWantToPerform',
    'LessActivitiesInformation',
    'ActivitiesNotReflectingData',
  ],
  DifficultToAddManyAnimals: [],
};

const feedbackOptions = Object.entries(LEAVING).map(([name, children], index) => ({
  id: 10 * (index + 1),
  name,
  childOptions: children.map((name, child) => ({ id: 10 * (index + 1) + child + 1, name })),
}));

/** The application knows these by their ids. */
const REASONS = [
  'Payment',
  'Feedback',
  'Cattle Management',
  'Activity',
  'Other',
  'Delete Account',
].map((name, index) => ({
  id: index + 1,
  name,
  isHidden: name === 'Delete Account',
  feedbackOptions: name === 'Delete Account' ? feedbackOptions : [],
}));

const reason = text.regex(/^[1-6]$/, 'is the id of no reason');

const contactForm = z.strictObject({ notes: text, reason: reason.optional() });
const deletionForm = z.strictObject({
  FeedbackOptions: z.union([text, z.array(text)]).default([]),
  Notes: text,
  CompleteFeedback: z.enum(['true', 'false']),
  Reason: reason.optional(),
});

const isDeletion = (sent: unknown) => typeof sent === 'object' && sent !== null && 'Notes' in sent;

export const feedbackEndpoints = [
  defineGet('/FeedbackForm/reasons', {}, ({ ranch }) =>
    REASONS.map((reason) => ({ ...reason, name: ranch.translate(reason.name) })),
  ),
  definePost(
    '/FeedbackForm/save',
    { files: true, body: (sent) => (isDeletion(sent) ? deletionForm : contactForm) },
    ({ ranch, files, body }) => {
      const [field, feedback] =
        'Notes' in body
          ? [
              'Images',
              { notes: body.Notes, reason: body.Reason, options: [body.FeedbackOptions].flat() },
            ]
          : ['images', { notes: body.notes, reason: body.reason, options: [] }];
      const stray = files.find((file) => file.field !== field);
      if (stray) throw badRequest(`${stray.field}: pictures travel as "${field}"`);
      ranch.add('feedback', {
        ...feedback,
        reason: feedback.reason ?? '',
        files: files.map(({ name }) => name),
      });
      return null;
    },
  ),
];
