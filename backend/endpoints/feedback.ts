import { z } from 'zod';
import { createBadRequestError } from '../http/apiResponsesAndErrors';
import { defineGetEndpoint, definePostEndpoint } from '../http/defineEndpoint';
import { text } from '../http/valueSchemas';

/**
 * Reasons that a user can choose when deleting an account, each with more detailed reasons. All
 * texts are translation keys of the app.
 */
const DELETION_REASONS = {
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

const feedbackOptions = Object.entries(DELETION_REASONS).map(([name, children], index) => ({
  id: 10 * (index + 1),
  name,
  childOptions: children.map((name, child) => ({ id: 10 * (index + 1) + child + 1, name })),
}));

/** Subjects of the contact form. The ids must not change, because the app's code contains them. */
const CONTACT_REASONS = [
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

const reason = text.regex(/^[1-6]$/, 'must be the id of a reason');

const contactForm = z.strictObject({ notes: text, reason: reason.optional() });
const deletionForm = z.strictObject({
  FeedbackOptions: z.union([text, z.array(text)]).default([]),
  Notes: text,
  CompleteFeedback: z.enum(['true', 'false']),
  Reason: reason.optional(),
});

const isDeletionForm = (body: unknown) =>
  typeof body === 'object' && body !== null && 'Notes' in body;

export const feedbackEndpoints = [
  defineGetEndpoint('/FeedbackForm/reasons', {}, ({ ranch }) =>
    CONTACT_REASONS.map((reason) => ({ ...reason, name: ranch.translate(reason.name) })),
  ),
  definePostEndpoint(
    '/FeedbackForm/save',
    { acceptsFiles: true, body: (data) => (isDeletionForm(data) ? deletionForm : contactForm) },
    ({ ranch, files, body }) => {
      const [fileField, feedback] =
        'Notes' in body
          ? [
              'Images',
              { notes: body.Notes, reason: body.Reason, options: [body.FeedbackOptions].flat() },
            ]
          : ['images', { notes: body.notes, reason: body.reason, options: [] }];
      const misnamed = files.find((file) => file.field !== fileField);
      if (misnamed)
        throw createBadRequestError(
          `${misnamed.field}: pictures must be in the field "${fileField}"`,
        );
      ranch.add('feedback', {
        ...feedback,
        reason: feedback.reason ?? '',
        files: files.map(({ name }) => name),
      });
      return null;
    },
  ),
];
